namespace Velmora.ContractGenerator.Commands;

/// <summary>All commands with what they send and answer.</summary>
public sealed class CommandSet(IReadOnlyDictionary<string, Record> records, IReadOnlyDictionary<string, CommandEnum> enums, IReadOnlyList<Operation> operations)
{
    public IEnumerable<Record> Records => records.Values;

    /// <summary>The enumerations that several records share.</summary>
    public IEnumerable<CommandEnum> SharedEnums => enums.Values;

    public IEnumerable<IGrouping<string, Operation>> Groups => operations.GroupBy(operation => operation.Group);
}
