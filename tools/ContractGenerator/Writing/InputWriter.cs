/*
 * Builds a partial class with one public C# field per field of the input, and a ToString that
 * hands names and values to InputLiteral.Of.
 */
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the objects that are sent as arguments of queries.</summary>
public sealed class InputWriter(ServerSchema schema)
{
    public CodeFile Write(ServerType type)
    {
        var code = new CodeFile(EnumWriter.Space, type.Place, "RADadedudev", "RADadedudev.GraphQL", "Velmora.Game.Backend.GraphQL");
        code.Summary(type.Summary);
        using (code.Braces($"public partial class {type.Name}"))
        {
            foreach (var field in type.Fields)
                code.Line($"public {TypeOf(field)} {Names.Safe(field.Property)};");
            code.Line();
            // Each pair holds the schema's name and the C# field, since the two differ when
            // Property is set apart.
            code.Line($"public override string ToString() => InputLiteral.Of({string.Join(", ", type.Fields.Select(field => $"(\"{field.Name}\", {Names.Safe(field.Property)})"))});");
        }

        if (type.HasAdapter)
            ModelWriter.Adapter(code, type.Name);
        return code;
    }

    private string TypeOf(ServerField field)
    {
        var type = ModelWriter.ValueTypeOf(schema, field.Type) ?? field.Type;
        if (field.Lists > 0)
            return $"GraphQLObservableList<{type}>?";
        // A nested input is nullable in C# even if the schema requires it; numbers, texts and
        // enumerations follow the schema.
        return field.Nullable || (schema.Type(field.Type) is not null) ? type + "?" : type;
    }
}
