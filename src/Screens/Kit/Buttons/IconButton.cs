namespace Velmora.Screens.Kit;

/// <summary>A square button with a sign that everybody knows: back, close, filter, sort, search, refresh, edit, delete, more, − and +.</summary>
public class IconButton : Button
{
    protected override Padding Room => default;

    protected override void OnAdding()
    {
        base.OnAdding();
        Small = true;
        Box.Size = new(52);
    }
}
