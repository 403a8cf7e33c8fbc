namespace Velmora.Screens.Windows;

/// <summary>Where the reward of a task or a quest went: not in every world the hero carries it.</summary>
internal static class Rewards
{
    /// <param name="carried">The text for worlds in which he does.</param>
    public static void TellCollected(string carried) =>
        Toasts.Success(BootstrapData.GetNoFetch().serverSupportedFeatures?.resourcesInHeroBag == false ? "tasks_collected" : carried);
}
