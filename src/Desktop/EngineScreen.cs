/*
 * Builds a demonstration screen as a tree of nodes: a head with a clock, lines in several scripts,
 * pictures, an input field and a long list of cards. Build makes the root, lets a helper fill in
 * each part, and hands the tree to the scene as its last step, when it is complete. Parts are
 * stacked in the order in which they are added, so the order of calls is the layout. The panel
 * looks are static and shared, and AddSeal works on a copy. DayClock is the one behaviour defined
 * here that goes on working after the build.
 */
using System.Globalization;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>One screen with a bit of everything that the engine can do.</summary>
public static class EngineScreen
{
    private static readonly SKColor TextOnInk = new(0xFFFFF6E3);
    private static readonly SKColor SecondOnInk = new(0xFFC9CFDA);
    private static readonly SKColor Text = new(0xFF2A211B);
    private static readonly SKColor SecondText = new(0xFF67584A);

    private static readonly PanelLook Ink = new() { Fill = new(0xFF33435D), FillBelow = new(0xFF1E293B) };

    /// <summary>
    /// SKColor reads its number as alpha, red, green and blue: the shadow's 0x14 is 20 of 255,
    /// about 8 % opaque, while the colours that begin with 0xFF are solid.
    /// </summary>
    private static readonly PanelLook Card = new()
    {
        Radius = 16,
        Fill = new(0xFFFFFEFA),
        FillBelow = new(0xFFFCF6E8),
        Border = new(0xFFD8C6A3),
        BorderWidth = 1.5f,
        LipHeight = 3,
        Lip = new(0xFFD9C8A6),
        Light = SKColors.White,
        LightWidth = 2,
        Shadow = new(0, 6, 12, new(0x14503719)),
    };

    private static readonly PanelLook Input = new()
    {
        Radius = 12,
        Fill = SKColors.White,
        Border = new(0xFFBDA57B),
        BorderWidth = 1.5f,
        InnerShadow = new(0, 2, 4, new(0x22503719)),
    };

    private static readonly PanelLook[] Seals =
    [
        Seal(0xFFF0A076, 0xFFCB5B33, 0xFF7E2F14),
        Seal(0xFFFFE08A, 0xFFEFA92C, 0xFF8A5610),
        Seal(0xFF8CC3D6, 0xFF4589A6, 0xFF1E4F66),
        Seal(0xFFB5CF86, 0xFF7A9E4A, 0xFF43602A),
    ];

    /// <summary>
    /// AddPictures takes a symbol by the index of a seal, so there must be at least as many symbols
    /// as Seals.
    /// </summary>
    private static readonly string[] Symbols = ["barracks-tent", "wheat", "crossed-swords", "shield", "spyglass", "donkey", "laurel-crown", "envelope"];

    public static void Build(Scene scene)
    {
        var root = new Node("engine");
        root.Add<Canvas>();
        root.Add<Panel>().Look = new() { Fill = new(0xFFF5ECDA) };
        root.Add<Column>().AlignY = Align.Stretch;
        AddHead(root);

        var page = new Node("page", root);
        var column = page.Add<Column>();
        (column.Padding, column.Gap) = (new(14, 14, 14, 4), 12);
        AddScripts(page);
        AddPictures(page);
        AddField(page);
        AddList(root, rows: 200);
        root.EnterScene(scene);
    }

    /// <summary>A list of cards, each with a picture, a shadow and two texts.</summary>
    public static ScrollView AddList(Node parent, int rows)
    {
        var view = new Node("list", parent);
        // With a preferred height of 0 and a flexible share of 1 the list takes the height that
        // its siblings leave, instead of asking for the height of its rows, which scroll.
        var element = view.Add<LayoutElement>();
        (element.PreferredHeight, element.FlexibleHeight) = (0, 1);
        var scroll = view.Add<ScrollView>();
        var list = new Node("rows", view);
        var column = list.Add<Column>();
        (column.Gap, column.Padding) = (10, new(14, 8, 14, 14));
        // The rows are all built here and none is reused. A row is seven nodes, so 200 rows make
        // 1,400; with 0 the list stays empty.
        for (var i = 0; i < rows; i++)
            AddRow(list, i);
        return scroll;
    }

    private static void AddHead(Node parent)
    {
        var head = new Node("head", parent);
        head.Add<LayoutElement>().PreferredHeight = 76;
        head.Add<Panel>().Look = Ink;
        var row = head.Add<Row>();
        (row.Padding, row.Gap) = (new(14, 0, 14, 0), 14);
        AddSeal(head, Seals[0], "anvil", 50);

        var titles = new Node("titles", head);
        // The titles take the spare width, which pushes the clock to the far end of the head.
        titles.Add<LayoutElement>().FlexibleWidth = 1;
        titles.Add<Column>();
        // This replaces the whole Format that AddText made, so the size has to be given again.
        AddText(titles, "Velmora", 29, 700, TextOnInk).Format = new() { Face = TextFace.Title, Size = 29, LineHeight = 34 };
        AddText(titles, "What the engine can do", 16, 500, SecondOnInk);

        // The text stays empty until the first frame. DayClock goes on the label's own node
        // because it finds the label as its sibling.
        AddText(head, "", 26, 700, TextOnInk).Node.Add<DayClock>();
    }

    private static void AddScripts(Node parent)
    {
        var card = AddCard("scripts", parent);
        AddText(card, "The <b>barracks</b> of <color=#B84A24>Saltmere</color> are ready: train <link=\"spear\">spearmen</link> now.", 18, 500, Text).IsMarkup = true;
        AddText(card, "Казармы готовы: обучайте копейщиков.", 18, 500, Text);
        // The digits run left to right inside text that runs right to left, so this line needs
        // both directions at once.
        AddText(card, "الثكنات جاهزة: درّب 50 من حملة الرماح.", 18, 500, Text);
        AddText(card, "兵舎が完成しました。槍兵を訓練できます。", 18, 500, Text);
    }

    private static void AddPictures(Node parent)
    {
        var strip = new Node("pictures", parent);
        // Six pictures of 34, four seals of 62 and nine gaps of 12 need a width of 560 units.
        // Another entry in Seals makes the strip wider by 74.
        var row = strip.Add<Row>();
        row.Gap = 12;
        foreach (var sign in new[] { "wood", "clay", "iron", "crop", "gold", "silver" })
            AddPicture(strip, "signs/" + sign, 34, SKColors.White);
        for (var i = 0; i < Seals.Length; i++)
            AddSeal(strip, Seals[i], Symbols[i], 62);
    }

    private static void AddField(Node parent)
    {
        var box = new Node("input", parent);
        box.Add<LayoutElement>().PreferredHeight = 56;
        box.Add<Panel>().Look = Input;
        var field = new Node("field", box);
        // The margin is taken from both sides: of the 56 units of height, 32 are left for the
        // field.
        field.Add<Box>().Stretch(margin: 12);
        var text = field.Add<TextField>();
        text.Color = Text;
        text.Placeholder = "Name of the village";
    }

    private static void AddRow(Node parent, int number)
    {
        var card = AddCard($"row {number}", parent);
        // AddCard gives the card a Column. It has to go at once, before the Row is added, or two
        // layouts would arrange the same children.
        card.Get<Column>()!.DestroyNow();
        var row = card.Add<Row>();
        (row.Padding, row.Gap) = (new(12, 9, 14, 9), 12);
        // Four seals and eight symbols repeat together every eight rows, so a symbol keeps its
        // seal: row 5 and row 13 both get seal 1 and symbol 5.
        AddSeal(card, Seals[number % Seals.Length], Symbols[number % Symbols.Length], 50);
        var texts = new Node("texts", card);
        texts.Add<LayoutElement>().FlexibleWidth = 1;
        texts.Add<Column>();
        AddText(texts, $"Village {number + 1}", 19, 700, Text);
        // The remainders keep both numbers between 0 and 400 and the same on each run. Row 60
        // gives 420 and 780, shown as (19|379).
        AddText(texts, $"({number * 7 % 401}|{number * 13 % 401})", 16, 500, SecondText);
        // Stays below 9,000: row 28 gives 8,876, and row 29 starts over at 193. The separator
        // between the digits follows the current culture.
        AddText(card, (number * 317 % 9000).ToString("N0", CultureInfo.CurrentCulture), 19, 700, Text);
    }

    private static Node AddCard(string name, Node parent)
    {
        var card = new Node(name, parent);
        card.Add<Panel>().Look = Card;
        var column = card.Add<Column>();
        (column.Padding, column.Gap) = (14, 4);
        return card;
    }

    /// <summary>
    /// Returns the label, so that a caller can still change its format, turn on markup or add a
    /// behaviour to its node.
    /// </summary>
    private static Label AddText(Node parent, string text, float size, int weight, SKColor color)
    {
        var label = new Node("text", parent).Add<Label>();
        label.Format = new() { Size = size, Weight = weight };
        label.Color = color;
        label.Text = text;
        return label;
    }

    private static void AddSeal(Node parent, PanelLook look, string symbol, float size)
    {
        var seal = new Node("seal", parent);
        var element = seal.Add<LayoutElement>();
        (element.PreferredWidth, element.PreferredHeight) = (size, size);
        // Half the size as radius turns the square into a circle. The copy made by "with" leaves
        // the shared look in Seals as it was, so one look serves seals of 50 and of 62.
        seal.Add<Panel>().Look = look with { Radius = size / 2 };
        var picture = new Node(symbol, seal).Add<Image>();
        // The margin grows with the seal: at size 50 it is 9.5 on each side, which leaves 31 for
        // the symbol.
        picture.Node.GetOrAdd<Box>().Stretch(margin: size * 0.19f);
        (picture.Source, picture.Color) = ("symbols/" + symbol, new(0xFF2A150C));
    }

    private static void AddPicture(Node parent, string name, float size, SKColor color)
    {
        var picture = new Node(name, parent).Add<Image>();
        var element = picture.Node.Add<LayoutElement>();
        (element.PreferredWidth, element.PreferredHeight) = (size, size);
        (picture.Source, picture.Color) = (name, color);
    }

    /// <summary>
    /// The border colour also colours the lip, so both read as one rim. The light has an alpha of
    /// 71 of 255, about 28 %, and lets the fill show through.
    /// </summary>
    private static PanelLook Seal(uint light, uint body, uint border) => new()
    {
        Fill = new(light),
        FillBelow = new(body),
        IsRadial = true,
        Border = new(border),
        BorderWidth = 2,
        LipHeight = 2,
        Lip = new(border),
        Light = SKColors.White.WithAlpha(71),
        LightWidth = 2,
    };

    /// <summary>Writes the time of day into the label beside it, once a second.</summary>
    private sealed class DayClock : Behaviour
    {
        /// <summary>
        /// No second of a day is -1, so the first frame writes the time in any case.
        /// </summary>
        private int shown = -1;

        protected override void OnFrame()
        {
            // The cast drops the fraction, so the value changes once a second, from 86399 back to
            // 0 at midnight. Frames in between return early and leave the label alone.
            var second = (int)Clock.Now.TimeOfDay.TotalSeconds;
            if (second == shown)
                return;
            shown = second;
            Sibling<Label>().Text = Clock.Now.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        }
    }
}
