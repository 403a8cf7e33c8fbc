namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Where the pages of a long list come from.</summary>
public interface IPaginatedDataQuery<T>
{
    /// <param name="cursor">The page begins after it; none for the first page.</param>
    IPaginatedObject<T> GetPaginationPage(string? cursor, int amount, bool forceRefresh);

    /// <param name="cursor">The page ends before it.</param>
    IPaginatedObject<T> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh);

    /// <summary>The page that an observer was given as an object.</summary>
    IPaginatedObject<T> GetPageForResult(ServerObject obj);
}
