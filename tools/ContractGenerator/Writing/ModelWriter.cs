/*
 * Builds the observable class of an object or interface, followed by its Injectable class. Write
 * fixes the order of the parts, and the helpers add to the same CodeFile. For each field, three
 * things have to agree: its column in the variants table, its step in VisitFields and its C# type.
 * The types must be linked and their Variants, Roots and Implementations filled before Write is
 * called. The written code uses Query.All as a default, so each type needs a variant named All.
 */
using Velmora.ContractGenerator.Schema;

namespace Velmora.ContractGenerator.Writing;

/// <summary>Writes the observable class of a server type. What all classes do alike is in their base; a class only says what it has.</summary>
public sealed class ModelWriter(ServerSchema schema)
{
    /// <summary>The C# type of a scalar or enumeration; null for an object.</summary>
    public static string? ValueTypeOf(ServerSchema schema, string type) => type switch
    {
        "Int" => "int",
        "Float" => "float",
        "Boolean" => "bool",
        "String" => "string",
        _ => schema.IsEnum(type) ? type : null,
    };

    public CodeFile Write(ServerType type)
    {
        var code = new CodeFile(EnumWriter.Space, type.Place, "System", "System.Collections.Generic", "DODezade.GraphQL.DTO",
            "DODezade.Scripts.DataManagementHelpers", "RADadedudev", "RADadedudev.GraphQL", "Velmora.Contract", "Velmora.Engine", "Velmora.Game.Backend.GraphQL");
        code.Summary(type.Summary);
        // A type with an interface takes the interface's class as its base, even when it can be
        // asked for by itself; the fetchable base then comes, if at all, through the interface.
        var isRoot = type.IsFetchable && type.Interface is null;
        var parent = type.Interface?.Name ?? (isRoot ? "GraphQLFetchable" : "GraphQLServerObject");
        var page = type.Placeholders is null ? "" : $", IPaginatedObject<{ElementOf(type)}>";
        using (code.Braces($"public partial class {type.Name} : {parent}{page}"))
        {
            // The base class has its own nested Query, which this one hides on purpose; without
            // "new" the C# compiler would warn.
            var hides = type.Interface is null ? "" : "new ";
            code.Line($"public {hides}enum Query {{ {string.Join(", ", type.Variants.Select(variant => variant.Name))} }}");
            Variants(code, type);
            foreach (var field in type.OwnFields)
                Property(code, field);
            Visit(code, type);
            // A list of lists gets no copy method of its own.
            foreach (var field in type.OwnFields.Where(field => field.Lists == 1))
                Merge(code, field);
            ByVariant(code);
            foreach (var variant in type.Variants)
                PerVariant(code, type, variant.Name);
            if (type.Kind == TypeKind.Interface)
                Kinds(code, type);
            if (type.Roots.Count > 0)
                new RootWriter(code, type, schema).Write();
            if (type.IsKeyed)
                Identity(code, type);
            if (type.Placeholders is { } placeholders)
                Page(code, type, placeholders);
        }

        Adapter(code, type.Name);
        return code;
    }

    /// <summary>A view model of one property, so that a binding can be pointed at an object.</summary>
    public static void Adapter(CodeFile code, string type)
    {
        var name = Names.Camel(type);
        code.Line();
        using var braces = code.Braces($"public partial class Injectable{type} : InjectableViewModel");
        code.Line($"[ObservableValue, InjectableValue] private {type}? _{name};");
        code.Line($"[ObservableValue, InjectableValue(hasToBeSet = false)] public {type}? {Names.Safe(name)} {{ get => _{name}; set => SetObject(ref _{name}, value); }}");
    }

    private void Variants(CodeFile code, ServerType type)
    {
        code.Line();
        code.Line("private static readonly QueryVariants variants = new(");
        code.Line("[");
        foreach (var variant in type.Variants)
        {
            // One number per field of type.Fields, the interface's included, with -1 for a field
            // that is not asked for. With the fields id, name and owner, a variant that asks for
            // id and for owner as "Small", the second variant of its type, gives [0, -1, 1].
            var row = type.Fields.Select(field => variant.Fields.TryGetValue(field.Name, out var nested) ? VariantNumber(field, nested) : -1);
            code.Line($"    [{string.Join(", ", row)}],");
        }

        // Kinds is a lambda, so the instances are made when it is called and not while the class
        // is being initialized.
        code.Line(type.Kind == TypeKind.Interface
            ? $"]) {{ Kinds = static () => [{string.Join(", ", type.Implementations.Select(kind => $"new {kind.Name}()"))}] }};"
            : "]);");
        code.Line();
    }

    /// <summary>
    /// 0 stands both for a field with no variant behind it and for the first variant of an object.
    /// The name has to be one of that type's variants: FindIndex gives -1 for any other, which
    /// would read as not asked for.
    /// </summary>
    private int VariantNumber(ServerField field, string? nested) =>
        nested is null ? 0 : schema.Type(field.Type)!.Variants.FindIndex(variant => variant.Name == nested);

    private void Property(CodeFile code, ServerField field)
    {
        var name = field.Property;
        code.Line($"[ObservableValue] private {TypeOf(field)} _{name};");
        code.Summary(field.Summary);
        code.Deprecated(field.Deprecated);
        code.Line($"[ObservableValue] public {TypeOf(field)} {Names.Safe(name)} {{ get => _{name}; set => Set(ref _{name}, value); }}");
        code.Line();
        // Adding to a list in place does not go through the property's setter, so lists get a
        // method that notifies by hand.
        if (field.Lists > 0)
        {
            code.Line($"public void _{name}Notify() => NotifyObservers(nameof({Names.Safe(name)}));");
            code.Line();
        }
    }

    private string TypeOf(ServerField field)
    {
        var type = ValueTypeOf(schema, field.Type) ?? field.Type;
        for (var depth = 0; depth < field.Lists; depth++)
            type = $"GraphQLObservableList<{type}>";
        // Int, Float, Boolean and enumerations count as numbers when they stand outside a list. A
        // required Int gives int and an optional one int?, while texts, objects and lists take the
        // question mark in either case.
        var isNumber = field.Lists == 0 && field.Type != "String" && schema.Type(field.Type) is null;
        return isNumber && !field.Nullable ? type : type + "?";
    }

    private void Visit(CodeFile code, ServerType type)
    {
        code.Line("protected internal override QueryVariants Variants => variants;");
        code.Line();
        code.Line(type.Kind == TypeKind.Interface
            ? $"protected internal override ServerRecord NewRecord(string? typeName = null) => {type.Name}DTO.OfKind(typeName);"
            : $"protected internal override ServerRecord NewRecord(string? typeName = null) => new {type.Name}DTO();");
        code.Line();
        using (code.Braces("protected internal override void VisitFields(ref FieldPass pass, ServerRecord record)"))
        {
            // The base goes first because the interface's fields are the first in type.Fields. So
            // the steps keep the order of the columns in the variants table.
            if (type.Interface is not null)
                code.Line("base.VisitFields(ref pass, record);");
            if (type.OwnFields.Any())
                code.Line($"var answer = ({type.Name}DTO)record;");
            foreach (var field in type.OwnFields)
            {
                var name = Names.Safe(field.Property);
                var wire = field.Property == field.Name ? "" : $", wire: \"{field.Name}\"";
                code.Line($"pass.{Step(field)}(ref _{field.Property}, answer.{name}, nameof({name}){Helper(field)}{wire});");
            }
        }

        code.Line();
    }

    /// <summary>
    /// Picks the method of the pass, and Helper adds the arguments for it, so both must test the
    /// same cases in the same order. Being keyed goes before being an interface: a keyed interface
    /// gives Share, not Kind. An optional Int gives Optional, a required one Value, and a list of
    /// either Values.
    /// </summary>
    private string Step(ServerField field)
    {
        if (schema.Type(field.Type) is not { } nested)
            return field.Lists > 0 ? "Values" : field.Type == "String" ? "Text" : field.Nullable ? "Optional" : "Value";
        if (field.Lists > 0)
            return field.Lists == 1 ? "List" : "Lists";
        return nested.IsKeyed ? "Share" : nested.Kind == TypeKind.Interface ? "Kind" : "Own";
    }

    private string Helper(ServerField field)
    {
        if (schema.Type(field.Type) is not { } nested)
            return "";
        if (field.Lists > 0)
            return $", static record => {Element(field)}";
        // Written only for a required single object. An object with neither keys nor kinds needs
        // no factory, so it gets this argument alone or nothing.
        var keep = field.Nullable ? "" : ", keep: true";
        return nested.IsKeyed ? $", {nested.Name}.GetById{keep}" : nested.Kind == TypeKind.Interface ? $", {nested.Name}.CreateInstance{keep}" : keep;
    }

    private void Merge(CodeFile code, ServerField field)
    {
        if (ValueTypeOf(schema, field.Type) is { } value)
        {
            // Values have no variants, so query goes unused; it keeps the parameters the same as
            // in the method for objects.
            code.Line($"public static bool CopyValuesFromDtoList{Names.Pascal(field.Property)}(GraphQLObservableList<{value}> to, List<{value}?> from, int query) => to.Merge(from);");
            code.Line();
            return;
        }

        code.Line($"public static bool CopyValuesFromDtoList{Names.Pascal(field.Property)}(GraphQLObservableList<{field.Type}> to, List<{field.Type}DTO?> from, int query) =>");
        code.Line($"    to.Merge(from, query, static record => {Element(field)});");
        code.Line();
    }

    /// <summary>The object that an entry of a list becomes.</summary>
    private string Element(ServerField field)
    {
        // The callers have to deal with plain values first, since only an object has a type here.
        // Keyed elements come from GetById and can be shared between lists; the others are made
        // anew.
        var element = schema.Type(field.Type)!;
        return element.IsKeyed ? $"{element.Name}.GetById(record)"
            : element.Kind == TypeKind.Interface ? $"{element.Name}.CreateInstance(record.TypeName)"
            : $"new {element.Name}()";
    }

    private static void PerVariant(CodeFile code, ServerType type, string variant)
    {
        code.Line($"public bool EqualToDTO{variant}({type.Name}DTO? dtoValue) => EqualToDTO(dtoValue, Query.{variant});");
        code.Line();
        code.Line($"public bool CopyValuesFromDTO{variant}({type.Name}DTO newValues, bool beSilent) => CopyValuesFromDTO(newValues, Query.{variant}, beSilent);");
        code.Line();
    }

    private static void ByVariant(CodeFile code)
    {
        code.Line("public string GetGraphQLBody(Query query) => GetGraphQLBody((int)query);");
        code.Line();
        code.Line("public bool EqualToDTO(ServerRecord? dtoValue, Query query = Query.All) => EqualToDTO(dtoValue, (int)query);");
        code.Line();
        code.Line("public bool CopyValuesFromDTO(ServerRecord newValues, Query query = Query.All, bool beSilent = false) => CopyValuesFromDTO(newValues, (int)query, beSilent);");
        code.Line();
    }

    private static void Kinds(CodeFile code, ServerType type)
    {
        code.Line($"public static string? GetInterfaceType({type.Name}DTO dtoData) => dtoData.__typename;");
        code.Line();
        using (code.Braces($"public static {type.Name} CreateInstance(string? typename) => typename switch", ";"))
        {
            foreach (var kind in type.Implementations)
                code.Line($"\"{kind.Name}\" => new {kind.Name}(),");
            // A name that is none of the implementations ends here with an instance of the
            // interface's own class, so that class cannot be abstract.
            code.Line($"_ => UnknownKind(typename, new {type.Name}()),");
        }

        code.Line();
        code.Line("protected internal override GraphQLServerObject NewObject(string? typeName) => CreateInstance(typeName);");
        code.Line();
    }

    private static void Identity(CodeFile code, ServerType type)
    {
        // The keys id and shopId give "id: { } id, shopId: { } shopId". The pattern demands that
        // both are set and binds them as the locals that the expression in found uses.
        var keys = string.Join(", ", type.Keys.Select(key => $"{key}: {{ }} {key}"));
        // An object goes through its first single root: the source "RootLevelById" has the suffix
        // "ById" and gives FetchById. So a keyed object needs a single root that takes the keys in
        // their order, and First throws if there is none. An interface needs no root; its path is
        // made of its name and keys, like |Item|7 for the id 7.
        var found = type.Kind == TypeKind.Interface
            ? $"ServerRoots.Same(RequestPath.Of($$\"\"\"|{type.Name}|{string.Join("|", type.Keys.Select(key => $"{{{{{key}}}}}"))}\"\"\"), dtoObject.TypeName, CreateInstance)"
            : $"Fetch{type.SingleRoots.First().Suffix}({type.Name}Source.{type.SingleRoots.First().Source}, {string.Join(", ", type.Keys)}, fetchIfMissing: false)";
        code.Line("/// <summary>The one object of this identity, without asking the server; none for a record that lacks its key.</summary>");
        code.Line($"public static {type.Name}? GetById({type.Name}DTO dtoObject) => dtoObject is {{ {keys} }} ? {found} : null;");
        code.Line();
        code.Line($"public override GraphQLServerObject? GetNewObject(ServerRecord dtoObject) => GetById(({type.Name}DTO)dtoObject);");
    }

    private string ElementOf(ServerType page)
    {
        // Goes from the page to the type of "edges" and on to the type of its "node": edges of
        // ItemEdge with a node of Item give Item.
        var edge = page.Field("edges") is { } edges ? schema.Type(edges.Type) : null;
        return edge?.Field("node")?.Type
            ?? throw new ContractException(page.Place, $"\"{page.Name}\" is marked as a page, so it needs \"edges\" whose type has a \"node\".");
    }

    private void Page(CodeFile code, ServerType type, bool placeholders)
    {
        // The members written below use totalCount, pageInfo and edges by these names, so the type
        // of a page needs all three fields.
        var element = ElementOf(type);
        code.Line();
        code.Line("public int? TotalCount => totalCount;");
        code.Line();
        code.Line("public PageInfo? GetPageInfo() => pageInfo;");
        code.Line();
        code.Line("public void Update() => Update((int)Query.All);");
        code.Line();
        code.Line($"public List<{element}?> CreateListItems() => edges?.ConvertAll(static edge => edge?.node) ?? [];");
        code.Line();
        // Rows stand in only until edges is set; from then on the list of placeholders is empty.
        code.Line(placeholders
            ? $"public List<{element}?> CreatePlaceHolders(int count) => edges is null ? Placeholders.Make<{element}>(count) : [];"
            : $"public List<{element}?> CreatePlaceHolders(int count) => throw new NotImplementedException();");
        code.Line();
        code.Line($"public bool SupportsPlaceholders => {(placeholders ? "true" : "false")};");
    }
}
