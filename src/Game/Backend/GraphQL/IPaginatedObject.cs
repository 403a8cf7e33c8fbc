using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>One page of a long list, as the paged lists of the windows read it.</summary>
public interface IPaginatedObject<T>
{
    /// <summary>The length of the whole list.</summary>
    int? TotalCount { get; }

    void ObserveWhole(Action<ServerObject> callback, bool instantlyCallWhenFilled = true, bool deepObserve = true);

    void ObserveOnce(Action<ServerObject> observer, bool onlyReactOnServerData = false);

    PageInfo? GetPageInfo();

    void Update();

    List<T?> CreateListItems();

    /// <summary>Empty elements while the page has not come; none afterwards.</summary>
    List<T?> CreatePlaceHolders(int count);

    bool SupportsPlaceholders { get; }

    /// <summary>What the server is asked for: the page itself, unless it only stands for another object.</summary>
    IFillable Fetched => (IFillable)this;
}
