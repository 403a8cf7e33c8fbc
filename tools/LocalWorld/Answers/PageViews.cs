namespace Velmora.LocalWorld.Answers;

/// <summary>A page of a long list that holds nothing.</summary>
internal sealed class EmptyPageView
{
    public int totalCount => 0;
    public IEnumerable<object> edges => [];
    public PageInfoView pageInfo => new();
}

internal sealed class PageInfoView
{
    public bool hasNextPage => false;
    public bool hasPreviousPage => false;
}
