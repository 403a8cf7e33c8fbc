/*
 * Opens a window for a sample at once and calls setup only when the templates have come, if the
 * window still runs and there is at least one template.
 */
namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Opens a window with the player's first prepared message.</summary>
internal static class TemplateSamples
{
    public static void WithFirst<T>(DetailWindows window, Action<T, MessageTemplate> setup) where T : DetailWindowController
    {
        var popup = Opener.ShowPopup<T>(window);
        MessageTemplate.PromiseCollectionGetFromOwnPlayerMessageTemplates().Then(templates =>
        {
            if (popup is { IsRunning: true } && templates.FirstOrDefault() is { } first)
                setup(popup, first);
        }).Done();
    }
}
