namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>A long list that is read from its beginning to its end, always fresh.</summary>
/// <param name="fetch">Gets the cursor and the size of a page.</param>
public abstract class ForwardPages<T>(Func<string?, int, IPaginatedObject<T>> fetch) : IPaginatedDataQuery<T>
{
    public IPaginatedObject<T> GetPaginationPage(string? cursor, int amount, bool forceRefresh) => fetch(cursor, amount);

    public IPaginatedObject<T> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) =>
        throw new NotImplementedException($"{GetType().Name} has no pages before its first one.");

    public IPaginatedObject<T> GetPageForResult(ServerObject obj) => (IPaginatedObject<T>)obj;
}
