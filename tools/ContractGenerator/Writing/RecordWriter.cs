/*
 * Turns one schema type into the text of a DTO class that fills itself from an answer. Write emits
 * the fields, then the table of member names, then a Read method whose switch assigns the member
 * with a given number. That number is a position in the list from WireNames, so WireNames and Read
 * must count alike, and a new order in one needs the same order in the other. A type with an
 * interface derives from that interface's DTO and leaves the shared members to it.
 */
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the records into which answers are read: one field for each of the type, absent until the answer brings it.</summary>
public sealed class RecordWriter(ServerSchema schema)
{
    public const string Space = "DODezade.GraphQL.DTO";

    public CodeFile Write(ServerType type)
    {
        var code = new CodeFile(Space, type.Place, "System.Collections.Generic", EnumWriter.Space, "Velmora.Contract");
        code.Summary(type.Summary);
        using (code.Braces($"public partial class {type.Name}DTO : {(type.Interface is null ? "ServerRecord" : type.Interface.Name + "DTO")}"))
        {
            var own = type.OwnFields.ToList();
            foreach (var field in own)
            {
                code.Deprecated(field.Deprecated);
                code.Line($"public {FieldType(field)}? {Names.Safe(field.Property)};");
            }

            if (type.Kind == TypeKind.Interface)
                code.Line("public string? __typename;");

            code.Line();
            code.Line($"private static readonly MemberNames memberNames = new({string.Join(", ", WireNames(type).Select(name => $"\"{name}\""))});");
            code.Line();
            code.Line("protected override MemberNames Members => memberNames;");
            code.Line();
            if (type.Kind == TypeKind.Interface)
                Kinds(code, type);
            Read(code, type, own);
        }

        return code;
    }

    /// <summary>In the order of an answer: what all kinds have, the name of the kind, what it has of its own.</summary>
    private static IEnumerable<string> WireNames(ServerType type)
    {
        // With an interface that has the fields id and name, and one own field level, the list is
        // id, name, __typename, level, numbered 0 to 3. Without an interface it is the type's own
        // Fields, and __typename follows them just for an interface.
        var names = (type.Interface ?? type).Fields.Select(field => field.Name);
        if (type.Kind == TypeKind.Interface || type.Interface is not null)
            names = names.Append("__typename");
        return type.Interface is null ? names : names.Concat(type.OwnFields.Select(field => field.Name));
    }

    private static void Kinds(CodeFile code, ServerType type)
    {
        code.Line("public override string? TypeName => __typename;");
        code.Line();
        code.Line("/// <summary>An empty record for a kind that an answer names; the common fields alone for one that isn't known.</summary>");
        using (code.Braces($"public static {type.Name}DTO OfKind(string? typeName) => typeName switch", ";"))
        {
            foreach (var kind in type.Implementations)
                code.Line($"\"{kind.Name}\" => new {kind.Name}DTO(),");
            code.Line($"_ => new {type.Name}DTO(),");
        }

        code.Line();
    }

    private void Read(CodeFile code, ServerType type, List<ServerField> own)
    {
        // The own fields start behind the interface's fields and the one place that __typename
        // takes: two common fields give 3.
        var first = type.Interface is null ? 0 : type.Interface.Fields.Count + 1;
        using var method = code.Braces("protected override void Read(int member, ref AnswerReader answer)");
        // The method's brace is already open, and leaving here still closes it through the using,
        // so a type without fields gets an empty body.
        if (type.Fields.Count == 0)
            return;
        using var choice = code.Braces("switch (member)");
        for (var index = 0; index < own.Count; index++)
            code.Line($"case {first + index}: {Names.Safe(own[index].Property)} = answer.{Reading(own[index])}; break;");
        // The place right behind the fields, where WireNames appended it. This holds as long as
        // OwnFields of an interface are its Fields in the same order.
        if (type.Kind == TypeKind.Interface)
            code.Line($"case {own.Count}: __typename = answer.Text(); break;");
        // Numbers below the first own one mean the same in the base class, since its list begins
        // with the same fields and __typename.
        if (type.Interface is not null)
            code.Line("default: base.Read(member, ref answer); break;");
    }

    private string FieldType(ServerField field)
    {
        var type = field.Type switch
        {
            "Int" => "int",
            "Float" => "float",
            "Boolean" => "bool",
            "String" => "string",
            _ => schema.IsEnum(field.Type) ? field.Type : field.Type + "DTO",
        };
        if (field.Lists > 0)
            type += "?";
        // The outermost list gets no question mark here because Write adds it. Int with two lists
        // goes from int? to List<int?>? to List<List<int?>?>.
        for (var depth = 1; depth <= field.Lists; depth++)
            type = depth == field.Lists ? $"List<{type}>" : $"List<{type}>?";
        return type;
    }

    private string Reading(ServerField field)
    {
        var isList = field.Lists > 0;
        return field.Type switch
        {
            "Int" => isList ? "Ints()" : "Int()",
            "Float" => isList ? "Floats()" : "Float()",
            "Boolean" => isList ? "Bools()" : "Bool()",
            "String" => isList ? "Texts()" : "Text()",
            _ when schema.IsEnum(field.Type) => isList ? $"Members<{field.Type}>()" : $"Member<{field.Type}>()",
            _ when schema.Type(field.Type)!.Kind == TypeKind.Interface => isList ? $"Kinds({field.Type}DTO.OfKind)" : $"Kind({field.Type}DTO.OfKind)",
            _ => field.Lists switch { 0 => $"Object<{field.Type}DTO>()", 1 => $"Objects<{field.Type}DTO>()", _ => $"ObjectLists<{field.Type}DTO>()" },
        };
    }
}
