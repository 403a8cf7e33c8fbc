/*
 * Draws a rounded panel tinted by a Meaning, with a sign on the side where reading begins and a
 * text beside it. Setting Text or IsMarkup makes sure that the text part is there, and Text gives
 * it its role and the colour of the stored meaning. Setting Meaning recolours the text if there is
 * one, so the two can be set in either order.
 */
using SkiaSharp;
using Velmora.Framework;

namespace Velmora.Screens.Kit;

/// <summary>One sentence in a page that stays: a reason, a hint.</summary>
public sealed class Note : Graphic, IMarkupText
{
    [Stored] private Text? text;
    [Stored] private Meaning meaning = Meaning.Info;

    public string Text
    {
        get => text?.Text ?? "";
        set
        {
            this.Need(ref text, "text");
            (text.Role, text.Text) = (TextRole.Second, value);
            text.Node.GetOrAdd<LayoutElement>().FlexibleWidth = 1;
            text.Color = meaning.TextColor();
        }
    }

    /// <summary>The text was written by the client, and its tags are live.</summary>
    public bool IsMarkup
    {
        get => text?.IsMarkup ?? false;
        set => this.Need(ref text, "text").IsMarkup = value;
    }

    /// <summary>In place of the sign of its meaning: "symbols/hourglass".</summary>
    [Stored] public string Icon { get; set => Set(ref field, value ?? ""); } = "";

    public Meaning Meaning
    {
        get => meaning;
        set
        {
            meaning = value;
            // Without a text part there is nothing to colour yet; the Text setter then takes the
            // colour from the stored meaning.
            text?.Color = value.TextColor();
            Changed();
        }
    }

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        // The 46 keeps the text clear of the sign: its centre lies 26 from the edge, and an icon
        // reaching 14 further ends at 40.
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap) = (new(46, 11, 14, 11), 8);
        Node.GetOrAdd<LayoutElement>().MinHeight = 46;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var ground = meaning.Ground();
        new PanelLook { Radius = 12, Fill = ground, Border = ground.Mix(meaning.Fill(), 0.35f), BorderWidth = 1.5f }.Draw(canvas, area);
        var centre = new SKPoint(Screen.IsRightToLeft ? area.Right - 26 : area.Left + 26, area.MidY);
        // The order counts: an Icon wins over every meaning, and what has no case of its own ends
        // as a disk with "glyphs/info".
        if (Icon.Length > 0)
            Picture.Get(Icon).Draw(canvas, Signs.Around(centre, 14), meaning.TextColor());
        else if (meaning is Meaning.Careful or Meaning.Missing)
            Signs.DrawWarning(canvas, centre, meaning);
        else if (meaning == Meaning.Gold)
            Picture.Get("signs/gold").Draw(canvas, Signs.Around(centre, 12), SKColors.White);
        else
            Signs.DrawDisk(canvas, centre, 13, meaning.Fill(), meaning == Meaning.Good ? "glyphs/check" : "glyphs/info");
    }
}
