/*
 * Emits, into a class body that the caller has already opened in code, the static methods that
 * fetch a type by each of its roots. Write first emits the enums that number the roots, then for
 * each root the request path and the methods for a list, an interface or a single object, and last
 * the instance members that remember the source. The short Get forms all forward to one Fetch
 * method, so a new option starts there. Suffix keeps the members of different roots apart, and the
 * helpers at the end build the parameter and argument lists.
 */
using Velmora.ContractGenerator.Queries;
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the operations that fetch objects of a type: one family for each root.</summary>
public sealed class RootWriter(CodeFile code, ServerType type, ServerSchema schema)
{
    /// <summary>
    /// Each of these has a default, so they can stand behind any list from Parameters, whether that
    /// ends with needed or optional ones.
    /// </summary>
    private const string FetchOptions = "Query query = Query.All, bool fetchIfMissing = true, ServerObject? newObjectToUse = null, bool forceRefresh = false";

    public void Write()
    {
        Sources(type.SingleRoots, "Source");
        Sources(type.ListRoots, "ListSource");
        foreach (var root in type.Roots)
        {
            Path(root);
            if (root.IsList)
                List(root);
            else if (type.Kind == TypeKind.Interface)
                Interface(root);
            else
                Single(root);
        }

        // The instance members use the Source enum, which exists only if there are single roots.
        if (type.SingleRoots.Any())
            Instance();
    }

    private void Sources(IEnumerable<Root> roots, string ending)
    {
        if (roots.Any())
            Member($"public enum {type.Name}{ending} {{ {string.Join(", ", roots.Select(root => root.Source))} }}");
    }

    private void Path(Root root)
    {
        // A path of one segment has no names below the root, so no array is emitted. Whoever
        // refers to the array tests the same condition and writes null instead.
        if (root.Path.Count > 1)
        {
            // The first segment is left out: a path of a, b, c gives b and c, as many names as the
            // depth, Path.Count - 1, that the Fetch methods pass on.
            Member($"private static readonly string[] namesInNestedResponse{root.Suffix} = "
                + $"[{string.Join(", ", root.Path.Skip(1).Select(segment => $"\"{segment.Field}\""))}];");
        }

        // Five braces in a row leave two around the variable's name. A segment player with an
        // argument id becomes player( id: {{id}}) { and the emitted raw string, which starts with
        // two dollar signs, fills in {{id}} but keeps the single brace as text. The braces of the
        // path are opened here and not closed.
        var path = string.Concat(root.Path.Select(segment => segment.Arguments.Count == 0
            ? $"{segment.Field} {{ "
            : $"{segment.Field}( {string.Join(",  ", segment.Arguments.Select(argument => $"{argument.Name}: {{{{{argument.Variable}}}}}"))}) {{ "));
        // Without variables a plain constant string will do. There the single braces are ordinary
        // characters, as nothing is interpolated.
        var text = root.Variables.Count == 0
            ? $"\"|{type.Name}|{path}\""
            : $"RequestPath.Of($$\"\"\"|{type.Name}|{path}\"\"\")";
        // Callers hand over one argument more than the path needs.
        Member($"public static string GetRequestBodyPart{root.Suffix}({Join(Parameters(root), "object? dummy = null")}) => {text};");
    }

    private void Single(Root root)
    {
        var (name, suffix, source) = (type.Name, root.Suffix, $"{type.Name}Source.{root.Source}");
        // The first holds types, names and defaults for a declaration, the second the bare names
        // for a call. Both follow the order of root.Variables, so the arguments line up.
        var (given, passed) = (Parameters(root), Passed(root));
        Member($"public static {name} Fetch{suffix}({Join($"{name}Source origin", Parameters(root), FetchOptions)}) =>",
            $"    ServerRoots.Fetch<{name}>(GetRequestBodyPart{suffix}({passed}), {root.Path.Count - 1}, (int)origin, (int)query, fetchIfMissing, newObjectToUse, forceRefresh{Passing(root)});");
        Offered(root, $"public static {name} Get{suffix}({Join(given, "Query query = Query.All")}) => Fetch{suffix}({Join(source, passed, "query")});");
        // The flag has no default and so has to come before the root's parameters, which may have
        // some.
        Offered(root, $"public static {name} Get{suffix}({Join("bool forceRefresh", given, "Query query = Query.All")}) =>",
            $"    Fetch{suffix}({Join(source, passed, "query, forceRefresh: forceRefresh")});");
        Offered(root, $"public static {name} GetNoFetch{suffix}({Join(given, "Query query = Query.All")}) => Fetch{suffix}({Join(source, passed, "query, fetchIfMissing: false")});");
        // The form without an out parameter calls the one emitted next, so the two must keep the
        // same order of parameters.
        Offered(root, $"public static Promise<{name}> PromiseGet{suffix}({Join(given, "Query query = Query.All, bool forceFetch = true")}) =>",
            $"    PromiseGet{suffix}({Join("out _", passed, "query, forceFetch")});");
        // The object is assigned to cacheObject while the argument is evaluated, so the caller
        // holds it as soon as the method returns, even if the promise is still open. forceFetch
        // goes both to the fetch and to Filled.
        Offered(root, $"public static Promise<{name}> PromiseGet{suffix}({Join($"out {name} cacheObject", given, "Query query = Query.All, bool forceFetch = true")}) =>",
            $"    ServerRoots.Filled(cacheObject = Fetch{suffix}({Join(source, passed, "query, forceRefresh: forceFetch")}), (int)query, forceFetch);");
    }

    private void List(Root root)
    {
        var (name, suffix, source) = ($"GraphQLFetchableList<{type.Name}>", root.Suffix, $"{type.Name}ListSource.{root.Source}");
        var (given, passed) = (Parameters(root), Passed(root));
        // Lists hand over the names themselves where single objects hand over the depth.
        var names = root.Path.Count > 1 ? $"namesInNestedResponse{suffix}" : "null";
        Member($"public static {name} CollectionFetch{suffix}({Join($"{type.Name}ListSource origin", Parameters(root), FetchOptions)}) =>",
            $"    ServerRoots.FetchList<{type.Name}>(GetRequestBodyPart{suffix}({passed}), {names}, (int)query, fetchIfMissing, newObjectToUse, forceRefresh);");
        Member($"public static {name} CollectionGet{suffix}({Join(given, "Query query = Query.All")}) => CollectionFetch{suffix}({Join(source, passed, "query")});");
        Member($"public static {name} CollectionGet{suffix}({Join("bool forceRefresh", given, "Query query = Query.All")}) =>",
            $"    CollectionFetch{suffix}({Join(source, passed, "query, forceRefresh: forceRefresh")});");
        Member($"public static {name} CollectionGetNoFetch{suffix}({Join(given, "Query query = Query.All")}) =>",
            $"    CollectionFetch{suffix}({Join(source, passed, "query, fetchIfMissing: false")});");
        Member($"public static Promise<{name}> PromiseCollectionGet{suffix}({Join(given, "Query query = Query.All, bool forceFetch = true")}) =>",
            $"    PromiseCollectionGet{suffix}({Join("out _", passed, "query, forceFetch")});");
        Member($"public static Promise<{name}> PromiseCollectionGet{suffix}({Join($"out {name} cacheObject", given, "Query query = Query.All, bool forceFetch = true")}) =>",
            $"    ServerRoots.Filled(cacheObject = CollectionFetch{suffix}({Join(source, passed, "query, forceRefresh: forceFetch")}), (int)query, forceFetch);");
    }

    /// <summary>The server has to say first which kind stands at the path.</summary>
    private void Interface(Root root)
    {
        var (name, suffix, source) = (type.Name, root.Suffix, $"{type.Name}Source.{root.Source}");
        var passed = Passed(root);
        var names = root.Path.Count > 1 ? $"namesInNestedResponse{suffix}" : "null";
        using (code.Braces($"public static {name} Fetch{suffix}({Join($"string typeName, {name}Source origin", Parameters(root), FetchOptions)})"))
        {
            // The kind has to be given by the caller because an interface has no object of its own
            // to create. CreateInstance gets to choose the class, and the name is then kept on the
            // object that was found.
            code.Line($"var found = ServerRoots.Fetch(GetRequestBodyPart{suffix}({passed}), typeName, CreateInstance, {root.Path.Count - 1}, (int)origin, (int)query, fetchIfMissing, newObjectToUse, forceRefresh);");
            code.Line("found.thisTypeName = typeName;");
            code.Line("return found;");
        }

        code.Line();
        // The fetch is wrapped in a lambda because it needs the kind as its first argument.
        // FilledKind receives the request and the names for finding that kind, and calls back with
        // it.
        Member($"public static Promise<{name}> PromiseGet{suffix}({Join(Parameters(root), "Query query = Query.All, bool forceFetch = true")}) =>",
            $"    ServerRoots.FilledKind(GetRequestBodyPart{suffix}({passed}), {names},",
            $"        typeName => Fetch{suffix}({Join($"typeName, {source}", passed, "query, forceRefresh: forceFetch")}), (int)query, forceFetch);");
    }

    private void Instance()
    {
        // The Fetch method written by Interface sets this property, so the two belong together.
        if (type.Kind == TypeKind.Interface)
            Member("/// <summary>The kind that the server named when the object was asked for by itself.</summary>", "public string? thisTypeName { get; set; }");
        Member($"public {type.Name}Source Source {{ get; set; }}");
        // Gives the base class the source as a plain number, since each type has an enum of its
        // own.
        Member($"protected internal override int SourceNumber {{ get => (int)Source; set => Source = ({type.Name}Source)value; }}");
        using (code.Braces("public override string[]? GetNamesInNestedResponse() => Source switch", ";"))
        {
            foreach (var root in type.SingleRoots)
                code.Line($"{type.Name}Source.{root.Source} => {(root.Path.Count > 1 ? $"namesInNestedResponse{root.Suffix}" : "null")},");
            code.Line("_ => UnknownSource(Source),");
        }

        code.Line();
        Member("public void Update(Query queryType = Query.All) => Update((int)queryType);");
        Member("public void ObserveOnce(Query queryType, Action callback, bool onlyReactOnServerData = true) => ObserveOnce((int)queryType, callback, onlyReactOnServerData);");
        Member("public void StopObserveOnce(Query queryType, Action callback) => StopObserveOnce((int)queryType, callback);");
    }

    /// <summary>A way to objects of which the server may advise against.</summary>
    private void Offered(Root root, params ReadOnlySpan<string> lines)
    {
        // The attribute has to be the line right before the declaration, so it goes out before
        // Member writes anything.
        if (root.Deprecated is { } reason)
            code.Line($"[Obsolete(\"{reason}\")]");
        Member(lines);
    }

    private void Member(params ReadOnlySpan<string> lines)
    {
        foreach (var line in lines)
            code.Line(line);
        code.Line();
    }

    /// <summary>Arguments that may be missing can be left out, as long as no needed one follows.</summary>
    private string Parameters(Root root)
    {
        // C# wants optional parameters last, so defaults start only behind the last needed
        // variable. With a needed id followed by a nullable first, needed is 0 and the result is
        // like int id, int? first = null. If first came before id, it would get no default.
        // Without a needed variable the index is -1 and all get one. Whatever stands behind the
        // index is nullable or has a default, so null never meets a type that can't take it.
        var needed = root.Variables.ToList().FindLastIndex(variable => variable is { Nullable: false, Default: null });
        return string.Join(", ", root.Variables.Select((variable, index) =>
            $"{TypeOf(variable)} {variable.Name}{(index > needed ? $" = {variable.Default ?? "null"}" : "")}"));
    }

    private string TypeOf(Variable variable) => (ModelWriter.ValueTypeOf(schema, variable.Type) ?? variable.Type) + (variable.Nullable ? "?" : "");

    /// <summary>Pages behind a cursor are not kept for good.</summary>
    private static string Passing(Root root)
    {
        // The text is put straight behind the last argument and therefore brings its own comma.
        // Cursors in variables after and before give: , isPassing: after is not null || before is
        // not null. Without a cursor argument nothing is added.
        var cursors = root.Path.SelectMany(static segment => segment.Arguments).Where(static argument => argument.Name is "after" or "before").ToList();
        return cursors.Count == 0 ? "" : $", isPassing: {string.Join(" || ", cursors.Select(static argument => $"{argument.Variable} is not null"))}";
    }

    private static string Passed(Root root) => string.Join(", ", root.Variables.Select(variable => variable.Name));

    private static string Join(params ReadOnlySpan<string> parts)
    {
        // Empty parts are dropped, so a root without variables leaves no stray comma: "out _", ""
        // and "query" give "out _, query".
        var filled = new List<string>();
        foreach (var part in parts)
        {
            if (part.Length > 0)
                filled.Add(part);
        }

        return string.Join(", ", filled);
    }
}
