using RADadedudev;
using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>
/// Resets and restarts the bindings of a part of the scene, each once. What a binding puts into the scene while it starts
/// is handled in a further round of the same pass.
/// </summary>
internal static class BindingPass
{
    private static readonly HashSet<Databinding> started = [];
    private static readonly List<Databinding> appended = [];
    private static readonly List<Databinding> round = [];

    public static bool IsRunning { get; private set; }

    /// <summary>Notes that a binding starts; false outside a pass.</summary>
    public static bool Started(Databinding binding)
    {
        if (IsRunning)
            started.Add(binding);
        return IsRunning;
    }

    /// <summary>The binding is being reset and will be started in its turn, so that being switched on is no reason to start.</summary>
    public static bool WillStart(Databinding binding) => IsRunning && !started.Contains(binding);

    public static void Run(Node root, bool ignoreOwnVisibilities, bool onlyVisibilitiesOnDisabledObjects)
    {
        if (IsRunning)
        {
            appended.AddRange(root.GetInChildren<Databinding>(includeInactive: true));
            return;
        }

        IsRunning = true;
        try
        {
            round.AddRange(root.GetInChildren<Databinding>(includeInactive: true));
            while (round.Count > 0)
            {
                Restart(root, ignoreOwnVisibilities, onlyVisibilitiesOnDisabledObjects);
                round.Clear();
                round.AddRange(appended);
                appended.Clear();
            }
        }
        finally
        {
            IsRunning = false;
            started.Clear();
            appended.Clear();
            round.Clear();
        }
    }

    private static void Restart(Node root, bool ignoreOwnVisibilities, bool onlyVisibilitiesOnDisabledObjects)
    {
        foreach (var binding in round)
        {
            var isKept = started.Contains(binding)
                || (ignoreOwnVisibilities && binding is Visibility && binding.Node == root)
                || (onlyVisibilitiesOnDisabledObjects && (binding is not Visibility || binding.Node.Active));
            if (!isKept)
                Guard.Run(binding.Reset, binding);
            binding.alreadyStartedViaRestartDatabindings = false;
        }

        foreach (var binding in round)
        {
            if (started.Contains(binding) || binding.IsDestroyed || !MayStart(binding, root))
                continue;
            Guard.Run(binding.Start, binding);
            binding.alreadyStartedViaRestartDatabindings = true;
        }
    }

    // A visibility starts on a hidden node too: it may be what shows it.
    private static bool MayStart(Databinding binding, Node root) =>
        binding.Node.Active || binding.Node == root || (binding is Visibility && binding.Node.Parent is { Active: true });
}
