using System.Collections.Concurrent;
using System.Reflection;
using GraphQL;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Queries;

/// <summary>Reads fields from views: a field is the property or method of the same name.</summary>
internal static class ViewMembers
{
    private static readonly ConcurrentDictionary<(Type, string), Func<object, IResolveFieldContext, object?>?> Readers = new();

    /// <summary>How to read a field of a view; nothing when the view says nothing about it.</summary>
    public static Func<object, IResolveFieldContext, object?>? Find(Type view, string field) =>
        Readers.GetOrAdd((view, field), static key => Build(key.Item1, key.Item2));

    private static Func<object, IResolveFieldContext, object?>? Build(Type view, string field)
    {
        if (view.GetProperty(field) is { } property)
            return (source, _) => property.GetValue(source);
        if (view.GetMethod(field, BindingFlags.Public | BindingFlags.Instance) is not { } method)
            return null;

        var parameters = method.GetParameters();
        return (source, context) => Invoke(method, source, [.. parameters.Select(parameter => context.GetArgument(parameter.ParameterType, parameter.Name!))]);
    }

    private static object? Invoke(MethodInfo method, object source, object?[] arguments)
    {
        try
        {
            return method.Invoke(source, arguments);
        }
        catch (TargetInvocationException failure) when (failure.InnerException is RefusedException refused)
        {
            throw new ExecutionError(Sentences.Translate(refused.Message));
        }
    }
}
