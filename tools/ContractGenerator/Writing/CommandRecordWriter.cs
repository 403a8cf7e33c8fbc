/*
 * Builds the C# source of command records and their enumerations. A record becomes a partial class
 * with its nested enumerations first, then its members, its constructors and Equals. Only
 * enumerations with an owner are nested; one without an owner is written to a file of its own by
 * the other Write. The helpers add to the same CodeFile, so the order of the calls is the order of
 * the text.
 */
using Velmora.ContractGenerator.Commands;
using ValueType = Velmora.ContractGenerator.Commands.ValueType;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the records and enumerations of commands.</summary>
public static class CommandRecordWriter
{
    public const string Space = "RestAPI.Model";

    public static CodeFile Write(CommandEnum type)
    {
        var code = new CodeFile(Space, type.Place, "System.Runtime.Serialization");
        Enum(code, type);
        return code;
    }

    public static CodeFile Write(Record record)
    {
        var code = new CodeFile(Space, record.Place, "System", "System.Collections.Generic", "System.Runtime.Serialization", "System.Text.Json.Nodes", "Velmora.Contract");
        code.Summary(record.Summary);
        using (code.Braces($"public partial class {record.Name} : CommandRecord, IEquatable<{record.Name}>"))
        {
            foreach (var nested in record.Members.Select(member => member.Type.Enum).OfType<CommandEnum>().Where(type => type.Owner is not null))
            {
                Enum(code, nested);
                code.Line();
            }

            // Enumerations travel first, then the others; the place counts for all else.
            foreach (var member in record.Members.Where(member => member.IsEnum).Concat(record.Members.Where(member => !member.IsEnum)))
                Property(code, record, member);
            Constructors(code, record);
            code.Line();
            code.Line($"public bool Equals({record.Name}? other) => HasSameMembers(other);");
        }

        return code;
    }

    private static void Property(CodeFile code, Record record, RecordMember member)
    {
        code.Summary(member.Summary);
        // The place counts from 1 in the order of record.Members, not in the order of writing: an
        // enumeration that stands third can be written first and still has place 3.
        var place = record.Members.ToList().IndexOf(member) + 1;
        code.Line($"[CommandMember(\"{member.Wire}\", {place}{(member.Required ? ", Required = true" : "")}{(member.IsSecret ? ", Secret = true" : "")})]");
        code.Line($"public {TypeOf(member)} {(record.IsPlain ? Names.Safe(member.Wire) + ";" : member.Name + " { get; set; }")}");
        code.Line();
    }

    private static void Constructors(CodeFile code, Record record)
    {
        // Outside the class, "new" without arguments still means the public constructor, whose
        // arguments all have defaults. A required member also means at least one argument there,
        // so the two never share a signature.
        if (record.Members.Any(member => member.Required))
        {
            using (code.Braces($"private {record.Name}()"))
            {
            }

            code.Line();
        }

        using var body = code.Braces($"public {record.Name}({string.Join(", ", record.Members.Select(Argument))})");
        foreach (var member in record.Members)
        {
            var argument = Names.Safe(member.Argument);
            // The fields of a plain record have wire names, which can equal the name of the
            // argument; "this." tells the two apart.
            var target = record.IsPlain ? $"this.{Names.Safe(member.Wire)}" : member.Name;
            code.Line($"{target} = {(member.IsChecked ? $"Needed({argument}, \"{member.Argument}\")" : argument)};");
        }
    }

    private static string Argument(RecordMember member)
    {
        // A default is a wire text that is looked up among the members of the enumeration. It has
        // to match exactly one, or Single throws.
        var value = member.Default is null ? "default" : $"{member.Type.Name}.{member.Type.Enum!.Members.Single(item => item.Wire == member.Default).Name}";
        return $"{TypeOf(member)} {Names.Safe(member.Argument)} = {value}";
    }

    /// <summary>
    /// The mark belongs to the list itself and not to its elements, and is written once even if
    /// several reasons apply.
    /// </summary>
    private static string TypeOf(RecordMember member) => TypeOf(member.Type) + (member.Nullable || member.Type.IsList || member.Type.IsReference ? "?" : "");

    private static string TypeOf(ValueType type) => type.IsList ? $"List<{type.Name}>" : type.Name;

    private static void Enum(CodeFile code, CommandEnum type)
    {
        using var braces = code.Braces($"public enum {type.Name}");
        foreach (var member in type.Members)
            code.Line($"{(member.Wire is null ? "" : $"[EnumMember(Value = {Literal(member.Wire)})] ")}{member.Name} = {member.Number},");
    }

    /// <summary>
    /// Backslashes go first; otherwise those put before quotes would be doubled.
    /// </summary>
    private static string Literal(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";
}
