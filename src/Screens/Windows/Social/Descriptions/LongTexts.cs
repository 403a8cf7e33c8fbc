using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Social.Descriptions;

internal static class LongTexts
{
    /// <summary>The player can go on writing at once, and what is inserted before he does has a place.</summary>
    public static void GoOnWriting(this GenericPopupWithInsertInEditButton popup)
    {
        var field = popup.inputFields[0];
        Focus.Set(field.Node);
        field.State = field.State.Move(field.Text.Length);
    }
}
