using System.Collections.Immutable;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>
/// A binding that asks a question of its values. The slots hold, for each condition in order, its value and, where the
/// operation needs one, what it is compared with.
/// </summary>
public abstract class DatabindingWithLogic : Databinding
{
    public enum LogicConnector
    {
        None = 0,
        And = 1,
        Or = 2,
    }

    [Stored] public ImmutableArray<Operation> operations { get; set; } = [];

    /// <summary>How each condition after the first is joined to the result of those before it.</summary>
    [Stored] public ImmutableArray<LogicConnector> additionLogics { get; set; } = [];

    // The older form for one or two conditions; a constant's condition and the combined visibilities use it alone.
    [Stored] public Operation operation { get; set; }

    [Stored] public Operation operation2 { get; set; }

    [Stored] public LogicConnector additionLogic { get; set; }

    /// <summary>The joined result of all conditions, strictly from left to right.</summary>
    protected bool EvaluateLogics()
    {
        ConvertDeprecatedValues();
        ResetNextBoundObjectIndexTo(-1);
        var result = false;
        for (var i = 0; i < operations.Length; i++)
        {
            var value = GetNextBoundObject()?.GetValue();
            var compareTo = DatabindingHelper.OperationRequiresParameter(operations[i]) ? GetNextBoundObject()?.GetValue() : null;
            var holds = DatabindingHelper.CompareValues(value, operations[i], compareTo);
            result = i == 0 ? holds : Connector(i - 1) == LogicConnector.And ? result && holds : result || holds;
        }

        return result;
    }

    private LogicConnector Connector(int index) => index < additionLogics.Length ? additionLogics[index] : LogicConnector.None;

    private void ConvertDeprecatedValues()
    {
        if (operations.Length > 0)
            return;
        operations = additionLogic == LogicConnector.None ? [operation] : [operation, operation2];
        additionLogics = [additionLogic];
    }
}
