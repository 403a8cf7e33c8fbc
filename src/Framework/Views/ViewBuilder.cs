/*
 * Walks the elements of a view file and creates a node with components and bindings for them.
 * BuildElement does the recursion: it hands a Repeat to BuildRepeat, a Content to PlaceContent and
 * the name of another view file to BuildPart, which comes back to BuildElement with the root of
 * that file. Steps that may fail run inside Try, which collects faults so that the rest is still
 * checked, and Build throws them together at the end. Faults, waiting steps and used files pile up
 * in fields that Build does not clear, so take a new builder for each view.
 */
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>Makes the nodes, components and bindings that a view file describes. It goes on after a fault, to find them all.</summary>
internal sealed partial class ViewBuilder(Func<string, ViewFile?> findPart)
{
    private readonly List<ViewFault> faults = [];
    /// <summary>
    /// Steps that wait until the whole tree stands. Build runs them before it looks at the faults,
    /// so they can still report some.
    /// </summary>
    private readonly List<Action> whenComplete = [];
    private readonly HashSet<string> usedFiles = [];

    /// <summary>A node with what the loader knows of it.</summary>
    private sealed record Place(Node Node, Component? Main, PlacedModel? Models);

    /// <summary>What names mean at a place, and the view models that stand there.</summary>
    private sealed record Surroundings(ViewScope Scope, PlacedModel? Models)
    {
        /// <summary>
        /// The new model becomes the nearest one. Null or a component that is no view model changes
        /// nothing, so callers need not test for it.
        /// </summary>
        public Surroundings With(Component? component) =>
            component is ViewModel model ? new(Scope.With(model.GetType()), new(model, Scope.Use, Models)) : this;
    }

    /// <summary>The files that went into the view.</summary>
    public IReadOnlyCollection<string> UsedFiles => usedFiles;

    public Node Build(ViewFile file)
    {
        usedFiles.Add(file.Name);
        var use = new ViewUse(file, null);
        foreach (var (name, standIn) in InputsOf(file))
            use.Inputs[name.TrimEnd('?')] = new(new Constant(standIn), new(use), file.Root.Line);
        foreach (var place in PlacesOf(file.Root))
            use.Inputs[place] = new(new Constant(null), new(use), file.Root.Line);
        var root = BuildElement(file.Root, new(use), null, null);
        whenComplete.ForEach(static step => step());
        if (root is null)
            faults.Add(new(file.Name, file.Root.Line, $"a view cannot begin with {file.Root.Name}."));
        // A missing root has just been noted as a fault, so without faults there is a root.
        return faults.Count == 0 ? root!.Node : throw new ViewException(faults);
    }

    private void Fault(ViewScope scope, int line, string text) => faults.Add(new(scope.Use.File.Name, line, text));

    /// <summary>Notes what goes wrong in a step with its place in the file.</summary>
    private void Try(ViewScope scope, int line, Action step)
    {
        // Only a FormatException becomes a fault; any other exception leaves Build at once. After
        // a fault, a variable that the step was to set keeps its earlier value, and callers rely
        // on that. The full stop is added here, so messages are thrown without one.
        try
        {
            step();
        }
        catch (FormatException exception)
        {
            Fault(scope, line, exception.Message + ".");
        }
    }

    /// <summary>
    /// Returns null if the element leaves no single node to work on: it was not given, is a Repeat
    /// or a Content, or is a part that failed. A Repeat or Content may still have added nodes to
    /// the parent.
    /// </summary>
    private Place? BuildElement(ViewElement element, ViewScope scope, Node? parent, PlacedModel? models)
    {
        if (element.Find("given") is { } needed && !IsGiven(needed, scope))
            return null;

        if (element.Is("Repeat"))
        {
            BuildRepeat(element, scope, parent, models);
            return null;
        }

        if (element.Is("Content"))
        {
            PlaceContent(element, scope, parent, models);
            return null;
        }

        // A part may be called like the class that it is made of.
        if (findPart(element.Name) is { } part && part.Name != scope.Use.File.Name)
            return BuildPart(element, part, scope, parent, models);

        var node = new Node(element.Find("name")?.Value ?? element.Name, parent);
        node.Add<Box>();
        var isPlain = element.Is("View") || element.Is("Box");
        var main = isPlain ? null : AddComponent(element.Name, scope, element.Line, node);
        // Two meanings of names are kept apart. "around" knows the models outside and those named
        // by within; "inside" adds the element's own component and then its controller, which is
        // therefore the nearest for attributes and children.
        var around = new Surroundings(AddWithin(element, scope), models);
        var inside = around.With(main);
        var controller = MakeController(element, scope);
        if (controller is not null)
            node.Add(controller);
        inside = inside.With(controller);
        var place = new Place(node, main ?? controller, inside.Models);
        // If the component could not be made, its attributes are skipped, but the children are
        // still built and checked. The component takes the attributes it knows first, the
        // controller takes from the rest, and what remains is set on the element.
        if (isPlain || main is not null)
            SetAttributes(FeedOwn(controller, FeedOwn(main, element.Attributes, around, node), around, node), inside.Scope, place);
        foreach (var child in element.Children)
            BuildElement(child, inside.Scope, node, inside.Models);
        return place;
    }

    /// <summary>The part's user wrote this input, and whoever handed it on had it too.</summary>
    private bool IsGiven(ViewAttribute needed, ViewScope scope)
    {
        // A fault while looking up the input leaves this true, so the element is built and its own
        // faults are found too.
        var given = true;
        Try(scope, needed.Line, () => given = Expand(Input("@" + needed.Value, scope)).Value is not Constant { Text: null });
        return given;
    }

    private Component? AddComponent(string name, ViewScope scope, int line, Node node)
    {
        Component? component = null;
        Try(scope, line, () => component = node.Add(ComponentTypes.Get(name)));
        return component;
    }

    /// <summary>The view models that the file says are around it.</summary>
    private ViewScope AddWithin(ViewElement element, ViewScope scope)
    {
        var inner = scope;
        if (element.Find("within") is { } within)
        {
            // The names are added from last to first, so in "A B" A is added last and stands
            // nearest.
            foreach (var name in within.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Reverse())
                Try(scope, within.Line, () => inner = inner.With(ComponentTypes.GetAny(name)));
        }

        return inner;
    }

    private Component? MakeController(ViewElement element, ViewScope scope)
    {
        Component? controller = null;
        // The controller is made without a node, because BuildPart needs it for the scope before
        // the part's node exists. The caller adds it to the node later.
        if (element.Find("controller") is { } attribute)
            Try(scope, attribute.Line, () => controller = (Component)Activator.CreateInstance(ComponentTypes.Get(attribute.Value), nonPublic: true)!);
        return controller;
    }

    /// <summary>
    /// Sets what an element gives to its own view model, and returns the other attributes. Here names mean what they mean around
    /// the element: <c>title="{title}"</c> hands on the title from outside.
    /// </summary>
    private IReadOnlyList<ViewAttribute> FeedOwn(Component? own, IReadOnlyList<ViewAttribute> attributes, Surroundings around, Node node)
    {
        if (own is not ViewModel model)
            return attributes;
        // A common attribute stays with the element even if the view model has a member of that
        // name.
        var isOwn = attributes.ToLookup(attribute => !IsCommon(attribute.Name) && FindOn(model, attribute.Name) is not null);
        SetAttributes([.. isOwn[true]], around.Scope, new(node, model, new(model, new(around.Scope.Use.File, around.Scope.Use), around.Models)));
        return [.. isOwn[false]];
    }

    private void BuildRepeat(ViewElement element, ViewScope scope, Node? parent, PlacedModel? models)
    {
        // A Repeat adds itself to its parent and copies one template, so it cannot be a root and
        // needs exactly one child.
        if (parent is null || element.Children is not [var row])
        {
            Fault(scope, element.Line, "a Repeat stands in another element and holds exactly one: its row.");
            return;
        }

        var count = element.Find("count");
        if ((element.Find("list") ?? count) is not { } source)
        {
            Fault(scope, element.Line, "a Repeat needs a list=\"{path}\" or a count.");
            return;
        }

        var repeat = (Repeat)parent.Add(count is null ? new Repeat() : new RepeatNumber());
        // If SetSource fails, this name remains, with no list and no element type. The row is then
        // still built and its other faults are found.
        var name = new RowName(element.Find("as")?.Value ?? "row", "", null);
        Try(scope, source.Line, () => name = SetSource(repeat, element, source, scope, models, name));
        foreach (var attribute in element.Attributes.Where(static attribute => !RepeatAttributes.Contains(attribute.Name)))
            Try(scope, attribute.Line, () => SetOption(repeat, attribute));

        // The marker is the nearest model for the row while it is built, but it joins the node
        // only afterwards, when that node exists.
        var marker = new Repeatable();
        var place = BuildElement(row, scope.With(name), parent, new(marker, new(scope.Use.File, scope.Use), models));
        if (place is null)
        {
            Fault(scope, row.Line, $"a row cannot be a {row.Name}: put it into a Box.");
            return;
        }

        // The template is switched off, so that it does not appear as a row itself.
        place.Node.SetActive(false);
        place.Node.Add(marker);
        repeat.rowTemplate = place.Node;
    }

    private Place? BuildPart(ViewElement element, ViewFile file, ViewScope scope, Node? parent, PlacedModel? models)
    {
        // Asks the whole chain of uses, which also catches a detour: A holds B, and B holds A
        // again. Without this the recursion would not end.
        if (scope.Use.Uses(file))
        {
            Fault(scope, element.Line, $"{element.Name} would contain itself.");
            return null;
        }

        usedFiles.Add(file.Name);
        var around = new Surroundings(AddWithin(element, scope), models);
        var controller = MakeController(element, scope);
        var inside = around.With(controller);
        // The children keep the scope of the part's user, so their names do not suddenly mean
        // something inside the part.
        var use = new ViewUse(file, scope.Use) { Content = element.Children, ContentScope = inside.Scope };
        // The inputs must be known before the part's root is built, because its elements look them
        // up and may depend on them.
        var others = TakeInputs(element, use, inside.Scope);
        var place = BuildElement(file.Root, new(use), parent, inside.Models);
        if (place is null)
            return null;
        if (element.Find("name") is { } name)
            place.Node.Name = name.Value;
        if (controller is not null)
            place.Node.Add(controller);
        // What was no input of the part and no member of the controller is set on the root node of
        // the part, in the scope of the user.
        SetAttributes(FeedOwn(controller, others, around, place.Node), inside.Scope, place);
        foreach (var child in element.Children)
        {
            // Content would silently go missing if the part had no such place, so it is reported.
            // A child without a place needs the place without a name, and upper and lower case do
            // not matter.
            if (!PlacesOf(file.Root).Contains(child.Find("place")?.Value ?? "", StringComparer.OrdinalIgnoreCase))
                Fault(scope, child.Line, MissingPlace(element.Name, child.Find("place")?.Value, file));
        }

        return place;
    }

    private static string MissingPlace(string part, string? place, ViewFile file)
    {
        var places = PlacesOf(file.Root).ToArray();
        return $"{part} has no place {(place is null ? "for elements inside it" : $"\"{place}\"")}"
            + (places.Length == 0 ? "." : $"; there is {string.Join(", ", places.Select(static name => name.Length == 0 ? "one without a name" : name))}.");
    }

    // "" is the place without a name.
    private static IEnumerable<string> PlacesOf(ViewElement element) =>
        element.Children.SelectMany(PlacesOf).Concat(element.Is("Content") ? [element.Find("place")?.Value ?? ""] : []);

    // "type, amount=0, onClick?": with a value that stands in, or none at all.
    private static IEnumerable<(string Name, string? StandIn)> InputsOf(ViewFile file) =>
        from input in file.Root.Find("inputs")?.Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? []
        let parts = input.Split('=', 2, StringSplitOptions.TrimEntries)
        select (parts[0], parts.ElementAtOrDefault(1));

    private List<ViewAttribute> TakeInputs(ViewElement element, ViewUse use, ViewScope scope)
    {
        // Starts with all attributes and loses those that are inputs; the caller sets the rest on
        // the part.
        var others = element.Attributes.ToList();
        // A part can ask whether something was given for one of its places.
        foreach (var place in PlacesOf(use.File.Root).Where(static place => place.Length > 0))
            use.Inputs[place] = new(new Constant(use.ContentFor(place).Any(child => IsThere(child, scope)) ? "true" : null), scope, element.Line);
        foreach (var (input, standIn) in InputsOf(use.File))
        {
            // The "?" only marks an input that may be left out and is not part of its name:
            // "onClick?" is given as onClick.
            var name = input.TrimEnd('?');
            if (element.Find(name) is { } given)
            {
                others.Remove(given);
                // The value is stored with the scope of the user and not looked up yet, so its
                // names keep the meaning they have outside the part.
                Try(scope, given.Line, () => use.Inputs[name] = new(ViewParser.Read(given.Value), scope, given.Line));
            }
            else if (standIn is not null || input.EndsWith('?'))
                use.Inputs[name] = new(new Constant(standIn), scope, element.Line);
            else
                Fault(scope, element.Line, $"{element.Name} needs {name}=\"...\".");
        }

        return others;
    }

    // A part may hand on what it was given; that may be nothing.
    private static bool IsThere(ViewElement element, ViewScope scope) =>
        !element.Is("Content") || element.Children.Count > 0
        || (scope.Use.ContentScope is { } outer && scope.Use.ContentFor(element.Find("place")?.Value).Any(child => IsThere(child, outer)));

    private void PlaceContent(ViewElement element, ViewScope scope, Node? parent, PlacedModel? models)
    {
        // What the user gave replaces the children of the Content entirely; those are only the
        // fallback. Given elements are built in the scope they were written in, the fallback in
        // the scope of the part, and both go into the same parent.
        var given = scope.Use.ContentFor(element.Find("place")?.Value).ToArray();
        foreach (var child in given.Length > 0 ? given : element.Children)
            BuildElement(child, given.Length > 0 ? scope.Use.ContentScope! : scope, parent, models);
    }
}
