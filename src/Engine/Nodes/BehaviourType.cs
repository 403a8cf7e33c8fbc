using System.Collections.Concurrent;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>What the frame loop must know of a class of behaviours: those without a frame step cost a frame nothing.</summary>
internal sealed record BehaviourType(bool HasFrame, bool HasLateFrame, bool HasStart, int Order)
{
    private static readonly ConcurrentDictionary<Type, BehaviourType> Known = new();

    public static BehaviourType Of(Behaviour behaviour) => Known.GetOrAdd(behaviour.GetType(), static type => new(
        Overrides(type, nameof(Behaviour.OnFrame)),
        Overrides(type, nameof(Behaviour.OnLateFrame)),
        Overrides(type, nameof(Behaviour.OnStarted)),
        type.GetCustomAttribute<FrameOrderAttribute>(true)?.Order ?? 0));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Behaviour);
}
