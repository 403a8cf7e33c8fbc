using DODezade.BBCodes;
using DODezade.Utilities;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>
/// Shows what players write about themselves and their alliance, with their signs: bold words, links, pictures, and whole views
/// between the words. All else in such a text is shown as it was typed.
/// </summary>
public sealed class TextFilterBBCodes : BaseTextFilter
{
    private readonly List<IBBCode> validCodes;
    private readonly List<Node> createdChildObjects = [];
    private string? lastTranslatedString;
    private string lastRenderedString = "";
    private (int Alliance, int Player) lastOwners;

    public TextFilterBBCodes() : this(
    [
        new BBCodeEmoji(), new BBCodeItalic(), new BBCodeBold(), new BBCodeColor(), new BBCodeLink(), new BBCodePlayer(), new BBCodeAlliance(),
        new BBCodeCasualties(), new BBCodeCoordinates(), new BBCodeNews(), new BBCodeReport(), new BBCodeStatsFigthingPoints(), new BBCodeAllianceStats(),
        new BBCodeUnderscore(), new BBCodeQuote(), new BBCodeHeroIcon(), new BBCodeTroopsIcon(), new BBCodeList(),
        new BBCodesWar(), new BBCodesNap(), new BBCodesAlly(), new BBCodesDiplomacy(), new BBCodeHTTP(), new BBCodeResourceIcon(),
    ])
    {
    }

    /// <param name="codes">The signs it knows; the first has its turn first.</param>
    public TextFilterBBCodes(IEnumerable<IBBCode> codes) => validCodes = [.. codes];

    public override int Id => 96;

    public override string ShortName => "BBCode";

    public override string Name => "Game/BBCode parser";

    public override string NeededParameterName => "Alliance id (For BBCodeMedals, 0 = no async fetch needed)";

    public override string NeededParameterName2 => "Player id (For BBCodeMedals, 0 = no async fetch needed)";

    public override string NeededBoolParameterName => "Put text in a separate box blueprint?";

    public override bool MakesMarkup => true;

    /// <param name="parameter">The alliance whose text it is, for what its signs show, and for its medals.</param>
    /// <param name="secondParameter">The player whose text it is.</param>
    public override string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        if (component is null)
        {
            LogsHelper.LogError("Cannot filter BB codes without TextFilter object.", nameof(TextFilterBBCodes));
            return "!!TextFilter not provided!!";
        }

        component.Node.GetOrAdd<CopiedText>().Text = textToFilter ?? "";
        // The same words show other medals and relations when they turn out to be somebody else's.
        if (lastOwners != (parameter, secondParameter))
            (lastOwners, lastTranslatedString, lastRenderedString) = ((parameter, secondParameter), null, "");
        if ((parameter, secondParameter) == (0, 0))
            return textToFilter == lastTranslatedString ? lastRenderedString : DoFilter(textToFilter, component, optionalBoolValue);

        foreach (var code in validCodes.OfType<IBBCodeNeedsAllianceId>())
            code.SetAllianceId(parameter);
        var medals = validCodes.OfType<BBCodeMedals>().FirstOrDefault();
        if (medals is null)
            validCodes.Add(medals = new());
        if (textToFilter != lastTranslatedString)
        {
            medals.FetchAsync(parameter, secondParameter, () =>
            {
                if (!component.IsDestroyed && component.textToFilter == textToFilter)
                    component.UpdateWithNewFilteredValue(DoFilter(textToFilter, component, optionalBoolValue));
            });
        }

        return textToFilter == lastTranslatedString ? lastRenderedString : DoFilter(textToFilter, component, optionalBoolValue);
    }

    public override void OnDestroy() => Clear();

    /// <summary>Writes the text into its label, or puts its pieces below; then nothing is left for the label.</summary>
    private string DoFilter(string? text, TextFilter component, bool putTextInASeparateBox)
    {
        if (text is null)
            return "";
        lastTranslatedString = text;
        Clear();
        var parts = Cut(PlayerMadeText.Literal(text));
        var label = component.Node.Get<Label>();
        var isWhole = !putTextInASeparateBox && parts is [{ SceneNode: null }];
        label?.Enabled = isWhole;
        if (isWhole)
        {
            component.Node.Get<Column>()?.Enabled = false;
            var interpreter = component.Node.GetOrAdd<InlineFiltersInterpreter>();
            interpreter.RegisterUpdateCallback(later => lastRenderedString = later);
            return lastRenderedString = interpreter.RenderInlinedFilters(parts[0].StringValue);
        }

        PutBelow(component.Node, label, parts, putTextInASeparateBox);
        return lastRenderedString = "";
    }

    private List<TextPart> Cut(string text)
    {
        List<TextPart> parts = [new(text)];
        foreach (var code in validCodes)
        {
            if (code.BreaksText)
            {
                code.ReplaceTextWithLineBreak(parts);
                continue;
            }

            for (var i = 0; i < parts.Count; i++)
            {
                if (parts[i].StringValue is { } words)
                    parts[i] = code.Replace(words);
            }
        }

        return parts;
    }

    /// <summary>Lines below each other; in a line, words and views stand side by side.</summary>
    private void PutBelow(Node node, Label? style, List<TextPart> parts, bool putTextInASeparateBox)
    {
        var column = node.GetOrAdd<Column>();
        (column.Enabled, column.Gap) = (true, 6);
        var line = AddLine(node);
        // What is bold stays bold in the next line, and behind a view.
        var look = "";
        foreach (var part in parts)
        {
            if (part.SceneNode is { } view)
            {
                view.SetParent(line);
                continue;
            }

            var lines = part.StringValue!.Split('\n');
            for (var i = 0; i < lines.Length; i++)
            {
                if (i > 0)
                    line = AddLine(node);
                if (string.IsNullOrWhiteSpace(lines[i]))
                    continue;
                var words = look + lines[i].Trim();
                TextNode(words, style, putTextInASeparateBox).SetParent(line);
                look = Markup.OpenTags(words);
            }
        }

        // An empty line keeps its height. Others keep that of their content, however little room there is.
        foreach (var empty in createdChildObjects.Where(static line => line.Children.Count == 0))
            empty.Add<LayoutElement>().MinHeight = 20;
    }

    private Node AddLine(Node node)
    {
        var line = new Node("line", node);
        (line.Add<Flow>().Gap, line.Get<Flow>()!.AlignX, line.Get<Flow>()!.AlignY) = (8, Align.Centre, Align.Centre);
        createdChildObjects.Add(line);
        return line;
    }

    private static Node TextNode(string text, Label? style, bool putTextInASeparateBox)
    {
        var node = new Node("text");
        var label = node.Add<Label>();
        node.Add(new CopyTextProperties { sourceText = style, excludeAlignment = true });
        InlineFiltersInterpreter.Show(label, text);
        label.IsMarkup = true;
        // As the lines in which the pieces stand.
        label.Align = HorizontalAlign.Center;
        if (!putTextInASeparateBox)
            return node;
        var box = new Node("box");
        box.Add<Card>();
        node.SetParent(box);
        return box;
    }

    private void Clear()
    {
        foreach (var child in createdChildObjects.Where(static child => !child.IsDestroyed))
            child.Destroy();
        createdChildObjects.Clear();
    }

    /// <summary>Holding the text copies it, with its signs.</summary>
    private sealed class CopiedText : Behaviour, ILongPress, IRightClick
    {
        public string Text { get; set; } = "";

        public void OnLongPress(PointerEvent pointer) => Copy();

        public void OnRightClick(PointerEvent pointer) => Copy();

        private void Copy()
        {
            Device.Clipboard = Text;
            Toasts.Success("copiedToClipboard");
        }
    }
}
