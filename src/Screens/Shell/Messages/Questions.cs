using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace Velmora.Screens.Shell;

/// <summary>For what a window can't do without.</summary>
public static class Questions
{
    private const float Pause = 5;

    /// <summary>A server in trouble is asked until it answers or the window closes. The player hears of it once.</summary>
    public static Promise<T> AskUntilAnswered<T>(this ViewModel window, Func<Promise<T>> ask)
    {
        var isNews = true;
        return PromiseHelper.RetryNTimes(ask, MayComeLater, int.MaxValue, Pause);

        bool MayComeLater(Exception failure)
        {
            if (failure is not GraphQLException { IsAnswer: false } trouble || !window.IsRunning)
                return false;
            // Of silence, the connection has told.
            if (isNews && !trouble.IsSilence)
                Toasts.Trouble("serverInTrouble");
            isNews = false;
            return true;
        }
    }
}
