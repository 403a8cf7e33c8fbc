namespace Velmora.Screens.Kit;

/// <summary>Around a bar with an arrow at each end: the arrow keys leaf on as those buttons do.</summary>
public sealed class LeafKeys : Behaviour, ISideKeys
{
    public void OnSideKey(KeyEvent key)
    {
        var arrow = key.Key == Key.Left == Screen.IsRightToLeft ? "glyphs/right" : "glyphs/left";
        if (Node.GetInChildren<IconButton>().FirstOrDefault(button => button.Icon == arrow) is { Interactable: true } button)
        {
            key.Used = true;
            button.Click();
        }
    }
}
