/*
 * Builds one file per group of operations, holding an interface and a class that implements it.
 * Both take their method heads from Signature, so the two cannot drift apart. Each method of the
 * class is a single chain: Call with the method and path, one step per parameter from Part, then
 * Send with the type of the answer.
 */
using Velmora.ContractGenerator.Commands;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the classes through which the client sends its commands.</summary>
public static class CommandApiWriter
{
    public static CodeFile Write(IGrouping<string, Operation> group)
    {
        // The ordinal comparison keeps the order of the methods the same under any culture. The
        // first operation also gives the file its place.
        var operations = group.OrderBy(operation => operation.Name, StringComparer.Ordinal).ToList();
        var code = new CodeFile("RestAPI.Api", operations[0].Place, CommandRecordWriter.Space, "RestAPI.Client", "Velmora.Engine", "Velmora.Game.Backend.Rest");
        using (code.Braces($"public interface I{group.Key} : IApiAccessor"))
        {
            foreach (var operation in operations)
            {
                code.Summary(operation.Summary);
                code.Line($"{Signature(operation)};");
            }
        }

        code.Line();
        using (code.Braces($"public partial class {group.Key}(Configuration configuration) : CommandGroup(configuration), I{group.Key}"))
        {
            for (var index = 0; index < operations.Count; index++)
            {
                if (index > 0)
                    code.Line();
                code.Line($"public virtual {Signature(operations[index])} =>");
                code.Line($"    Call(\"{operations[index].Method}\", \"{operations[index].Path}\"){string.Concat(operations[index].Parameters.Select(Part))}.Send<{Answer(operations[index])}>();");
            }
        }

        return code;
    }

    private static string Signature(Operation operation) =>
        $"Promise<ApiResponse<{Answer(operation)}>> {operation.Name}({string.Join(", ", operation.Arguments.Select(Argument))})";

    /// <summary>
    /// An optional parameter becomes "int? count = null". C# wants such parameters last, so
    /// operation.Arguments has to list the required ones first.
    /// </summary>
    private static string Argument(Parameter parameter) =>
        parameter.Required ? $"{parameter.Type} {parameter.Name}" : $"{parameter.Type}? {parameter.Name} = null";

    private static string Answer(Operation operation) => operation.Answer ?? "object";

    /// <summary>
    /// An optional query parameter "page" gives .Query("page", page, optional: true); path and
    /// header steps are the same whether required or not.
    /// </summary>
    private static string Part(Parameter parameter) => parameter.Kind switch
    {
        ParameterKind.Path => $".Path(\"{parameter.Wire}\", {parameter.Name})",
        ParameterKind.Query => $".Query(\"{parameter.Wire}\", {parameter.Name}{(parameter.Required ? "" : ", optional: true")})",
        ParameterKind.Header => $".Header(\"{parameter.Wire}\", {parameter.Name})",
        ParameterKind.Body => $".Body({parameter.Name}{(parameter.Required ? "" : ", optional: true")})",
        _ => $".Needs({parameter.Name})",
    };
}
