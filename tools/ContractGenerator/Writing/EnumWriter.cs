/*
 * Builds one file per enumeration of the schema, in the namespace that the enumeration names or
 * else in Space, where InputWriter and ModelWriter put their classes too.
 */
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the enumerations of the schema.</summary>
public static class EnumWriter
{
    public const string Space = "DODezade.Generated.GraphQL";

    public static CodeFile Write(ServerEnum type)
    {
        var code = new CodeFile(type.Namespace ?? Space, type.Place);
        if (type.Owner is null)
        {
            Members(code, type);
            return code;
        }

        // The owner is opened as a partial class, so the enumeration joins the class of that name,
        // provided that both are in the same namespace.
        using (code.Braces($"public partial class {type.Owner}"))
            Members(code, type);
        return code;
    }

    private static void Members(CodeFile code, ServerEnum type)
    {
        code.Summary(type.Summary);
        if (type.IsFlags)
            code.Line("[System.Flags]");
        using var braces = code.Braces($"public enum {type.Name}");
        foreach (var member in type.Members)
        {
            code.Summary(member.Summary);
            code.Line($"{member.Name} = {member.Number},");
        }
    }
}
