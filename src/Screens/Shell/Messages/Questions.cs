using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace Velmora.Screens.Shell;

/// <summary>For what a window can't do without.</summary>
public static class Questions
{
    private const float Pause = 5;

    /// <summary>A server in trouble is asked until it answers or the window closes. The player hears of it once.</summary>
    public static async Promise<T> AskUntilAnswered<T>(this ViewModel window, Func<Promise<T>> ask)
    {
        for (var isNews = true; ; isNews = false)
        {
            try
            {
                return await ask();
            }
            catch (GraphQLException failure) when (!failure.IsAnswer && window.IsRunning)
            {
                // Of silence, the connection has told.
                if (isNews && !failure.IsSilence)
                    Toasts.Error("serverInTrouble");
            }

            await PromiseHelper.Delay(Pause);
        }
    }
}
