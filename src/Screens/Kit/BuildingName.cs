namespace Velmora.Screens.Kit;

/// <summary>What a kind of building is called, with a level after it if there is one.</summary>
public sealed class BuildingName : Text
{
    public BuildingName() => Role = TextRole.Name;

    /// <summary>A type of building; nothing is shown for 0.</summary>
    [Stored]
    public int Building
    {
        get;
        set
        {
            field = value;
            Write();
        }
    }

    [Stored]
    public int Level
    {
        get;
        set
        {
            field = value;
            Write();
        }
    }

    private void Write() => Text = Building == 0 ? "" : Translate.DoTranslate($"allgemein.gid{Building}") + (Level > 0 ? $" {Level}" : "");
}
