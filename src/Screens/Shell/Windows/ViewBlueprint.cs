using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>The view file that a window or a page is copied from. It is read when the first copy is made.</summary>
public sealed record ViewBlueprint(string View)
{
    public static ViewBlueprint Parse(string view) => new(view);

    /// <summary>Whether the view begins with a view model of this kind.</summary>
    public bool Is<T>() where T : class => ViewLibrary.Get(View).Template.Get<T>() is not null;

    /// <summary>A copy with its view model; a view that brings none of this kind gets the plain one.</summary>
    public T Make<T>(Node parent) where T : ViewModel, new() => Make(parent).GetOrAdd<T>();

    public Node Make(Node parent) => ViewLibrary.Make(View, parent);
}
