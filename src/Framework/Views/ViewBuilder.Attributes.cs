/*
 * Turns the attributes of one element into settings on the components of its node. SetAttributes
 * adds the components named in "with", then takes the other attributes by rank, and SetAttribute
 * decides whether each is a dotted name, a member of a component, an event or a common name. Most
 * values go on to SetMember, which writes or binds them. Values for the injectable members of a
 * view model are gathered in fed instead, because one feeder at the end carries them together.
 */
using System.Numerics;
using System.Reflection;
using RADadedudev;
using RADadedudev.PointerExtension;
using Velmora.Engine;

namespace Velmora.Framework;

// What the attributes of an element mean.
internal sealed partial class ViewBuilder
{
    /// <summary>Read where the element is built, not as members of a component.</summary>
    private static readonly HashSet<string> BuildAttributes = new(StringComparer.OrdinalIgnoreCase) { "name", "controller", "within", "inputs", "with", "place", "given" };

    private static readonly HashSet<string> RepeatAttributes =
        new(StringComparer.OrdinalIgnoreCase) { "list", "count", "as", "order", "descending", "filter", "keyFilter" };

    /// <summary>
    /// Asked only after the members of the components, so a component's own writable member called
    /// onClick would win over the event.
    /// </summary>
    private static readonly Dictionary<string, PointerDatabinding.BindingTarget> Events = new(StringComparer.OrdinalIgnoreCase)
    {
        ["onClick"] = PointerDatabinding.BindingTarget.PointerClick,
        ["onDown"] = PointerDatabinding.BindingTarget.PointerDown,
        ["onUp"] = PointerDatabinding.BindingTarget.PointerUp,
        ["onEnter"] = PointerDatabinding.BindingTarget.PointerEnter,
        ["onExit"] = PointerDatabinding.BindingTarget.PointerExit,
        ["onLongPress"] = PointerDatabinding.BindingTarget.LongPress,
    };

    /// <summary>Whether a control can be used, by the names that controls have for it.</summary>
    private static readonly string[] SwitchNames = ["Interactable", "IsEditable"];

    private void SetAttributes(IReadOnlyList<ViewAttribute> attributes, ViewScope scope, Place place)
    {
        // These have to stand on the node before the loop below, because attributes find their
        // members by searching the components that are there.
        foreach (var name in attributes.FirstOrDefault(static attribute => attribute.Name == "with")?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
            AddComponent(name, scope, attributes[0].Line, place.Node);

        var fed = new Dictionary<string, Given>();
        // What a control is used for comes before the question whether it can be, and whether it is seen comes last.
        foreach (var attribute in attributes.OrderBy(static attribute => Rank(attribute.Name)))
        {
            // Parsing and expanding happen inside the action too, so that a malformed value or an
            // unknown input fails under Try, with the line of its own attribute.
            if (!BuildAttributes.Contains(attribute.Name))
                Try(scope, attribute.Line, () => SetAttribute(attribute.Name, Expand(new(ViewParser.Read(attribute.Value), scope, attribute.Line)), place, fed));
        }

        if (fed.Count > 0)
            AddFeeder(place, fed);
    }

    /// <summary>
    /// Lower ranks come first, and OrderBy is stable, so attributes of equal rank keep their order
    /// in the file: visible, onClick, enabled, text is handled as onClick, text, enabled, visible.
    /// </summary>
    private static int Rank(string name) => name.ToUpperInvariant() switch
    {
        "ENABLED" => 1,
        "VISIBLE" => 2,
        _ => 0,
    };

    // These mean the same on every element, whatever members it has.
    private static bool IsCommon(string name) => BuildAttributes.Contains(name) || Rank(name) > 0 || Events.ContainsKey(name);

    /// <summary>
    /// The order of the cases decides who gets a name. Enabled and visible go to SetCommon before
    /// any member is looked for, so they mean the same everywhere. The other common names come
    /// last: a component with a writable margin of its own receives that attribute, and the box
    /// does not.
    /// </summary>
    private void SetAttribute(string name, Given given, Place place, Dictionary<string, Given> fed)
    {
        if (name.Contains('.'))
            SetDotted(name.Split('.'), given, place);
        else if (Rank(name) > 0)
            SetCommon(name, given, place);
        else if (FindMember(place, name) is var (component, member))
        {
            // A fixed value for a stored member needs no feeder and is set directly. That includes
            // the constant without text that stands for a left-out input, which SetConstant then
            // ignores, so the member keeps its value.
            if (component is InjectableViewModel && member.info.IsDefined(typeof(InjectableValueAttribute)) && !IsStoredConstant(member, given.Value))
                fed.Add(member.name, given);
            else
                SetMember(component, member, "", given, place);
        }
        else if (Events.TryGetValue(name, out var target))
            AddEvent(target, given, place);
        else if (!SetCommon(name, given, place))
            throw new FormatException($"{Describe(place)} has no {name}; there is {string.Join(", ", NamesOn(place))}");
    }

    /// <summary>
    /// False means that the name is not known here, and the caller then reports it; a known name
    /// with an unfit value throws instead.
    /// </summary>
    private bool SetCommon(string name, Given given, Place place)
    {
        switch (name.ToUpperInvariant())
        {
            case "VISIBLE":
                AddVisibility(given, place);
                return true;
            case "ENABLED":
                // The first switch name found on the node wins. An onClick has a lower rank, so
                // the PointerDatabinding it adds is already there to be found.
                var (component, member) = SwitchNames.Select(known => FindMember(place, known)).FirstOrDefault(static found => found is not null)
                    ?? throw new FormatException($"{Describe(place)} is nothing that can be switched off: that needs an onClick, or an OpacityGroup around it");
                SetMember(component, member, "", given, place);
                return true;
            case "ONSUBMIT":
                AddMethod(new OnEnter(), given, place);
                return true;
            case "ONRIGHTCLICK":
                AddRightClick(given, place);
                return true;
            case "ANCHOR":
                Pin(place.Node.Get<Box>()!, ConstantOf(given));
                return true;
            case "MARGIN":
                place.Node.Get<Box>()!.Stretch((float)TextValues.Read(ConstantOf(given), typeof(float)));
                return true;
            case "GROW":
                var share = (float)TextValues.Read(ConstantOf(given), typeof(float));
                var element = place.Node.GetOrAdd<LayoutElement>();
                // Growth follows the direction of the parent: width inside a Row, height
                // everywhere else, also for a node without a parent.
                if (place.Node.Parent?.Get<Row>() is null)
                    element.FlexibleHeight = share;
                else
                    element.FlexibleWidth = share;
                return true;
            case "LAYER":
                place.Node.Layer = (int)TextValues.Read(ConstantOf(given), typeof(int));
                return true;
            case "TAG":
                place.Node.Tag = ConstantOf(given);
                return true;
            // A node without a LayoutElement is judged by a throwaway one, so that a name which
            // fits nothing does not leave a new component behind. Only a match adds the real one.
            case var layout when FindOn(place.Node.Get<LayoutElement>() ?? new LayoutElement(), layout) is { } wish:
                SetMember(place.Node.GetOrAdd<LayoutElement>(), wish, "", given, place);
                return true;
            default:
                return false;
        }
    }

    // Component.member, or member.x for one axis; a component that is not there yet is added.
    private void SetDotted(string[] parts, Given given, Place place)
    {
        // "size.x" is one axis of a member if something on the node has a member called size. If
        // not, the first part is taken as the name of a component class, and "x" as its member.
        if (parts is [var name, "x" or "y" or "z"] && FindMember(place, name) is var (component, member))
        {
            SetMember(component, member, "/" + parts[1], given, place);
            return;
        }

        // The class is looked up by its short or full name, and an unknown or ambiguous one throws
        // before anything is added.
        component = place.Node.Get(ComponentTypes.Get(parts[0]).Name) ?? place.Node.Add(ComponentTypes.Get(parts[0]));
        member = FindOn(component, parts[1])
            ?? throw new FormatException($"{parts[0]} has no {parts[1]}; there is {string.Join(", ", ComponentMembers.WritableNames(component.GetType()))}");
        SetMember(component, member, parts.Length > 2 ? "/" + parts[2] : "", given, place);
    }

    /// <summary>
    /// Starts in the middle and lets each word move or stretch one axis; a later word for the same
    /// axis wins, and "centre" changes nothing. "top wide" gives the point (0.5, 1), anchors from
    /// (0, 1) to (1, 1) and the pivot (0.5, 1).
    /// </summary>
    private static void Pin(Box box, string where)
    {
        var (point, stretchesX, stretchesY) = (new Vector2(0.5f), false, false);
        foreach (var word in where.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (word)
            {
                case "top":
                    point.Y = 1;
                    break;
                case "bottom":
                    point.Y = 0;
                    break;
                case "start":
                    point.X = 0;
                    break;
                case "end":
                    point.X = 1;
                    break;
                case "wide":
                    stretchesX = true;
                    break;
                case "high":
                    stretchesY = true;
                    break;
                case "centre":
                    break;
                default:
                    throw new FormatException($"\"{word}\" is no place: top, bottom, start, end, centre, wide, high");
            }
        }

        (box.AnchorMin, box.AnchorMax) = (new(stretchesX ? 0 : point.X, stretchesY ? 0 : point.Y), new(stretchesX ? 1 : point.X, stretchesY ? 1 : point.Y));
        // The pivot lies on the anchor point, so the box grows away from the edge it is pinned to.
        // An axis fits its content only if it does not stretch and its size delta is exactly 0 by
        // now, so a size set by an earlier attribute is kept.
        box.Pivot = point;
        (box.FitWidth, box.FitHeight) = (!stretchesX && box.SizeDelta.X == 0, !stretchesY && box.SizeDelta.Y == 0);
    }

    // The element's view model first, then what the element is, then whatever else stands on its node.
    private static (Component Component, MemberInfoWrapper Member)? FindMember(Place place, string name)
    {
        foreach (var component in OnNode(place))
        {
            if (FindOn(component, name) is { } member)
                return (component, member);
        }

        return null;
    }

    /// <summary>
    /// The model counts as first only if it stands on this very node. Layout elements and bindings
    /// are left out of the rest, so that their members are not mistaken for those of the element;
    /// PointerDatabinding stays in because it can be switched off. Distinct keeps the first place
    /// of a component that is named twice.
    /// </summary>
    private static IEnumerable<Component> OnNode(Place place)
    {
        var first = place.Models?.Model is { } model && place.Node.Components.Contains(model) ? model : null;
        return new[] { first, place.Main }.OfType<Component>().Concat(place.Node.Components.Where(static component => component is not LayoutElement and not Databinding or PointerDatabinding)).Distinct();
    }

    private static MemberInfoWrapper? FindOn(Component component, string name) => ComponentMembers.FindWritable(component.GetType(), name);

    private static IEnumerable<string> NamesOn(Place place) =>
        OnNode(place).SelectMany(static component => ComponentMembers.WritableNames(component.GetType())).Distinct().Order(StringComparer.OrdinalIgnoreCase);

    private static string Describe(Place place) => (place.Models?.Model is { } model && place.Node.Components.Contains(model) ? model : place.Main)?.GetType().Name ?? "a Box";

    private static bool IsStoredConstant(MemberInfoWrapper member, Operand value) =>
        value is Constant && member.info.IsDefined(typeof(StoredAttribute));

    /// <summary>
    /// A left-out input has become a constant without text by now, and is refused like a path.
    /// </summary>
    private static string ConstantOf(Given given) =>
        given.Value is Constant { Text: { } text } ? text : throw new FormatException("only a fixed value can stand here");
}
