namespace DODezade.Generated.GraphQL;

public partial class MovingTroopConnection
{
    protected override bool Stamp(int queryType)
    {
        var isFirst = base.Stamp(queryType);

        // A movement that came with its time alone knows nothing else: whoever wants all of it has to ask again.
        if (queryType == (int)Query.OnlyTime && edges is { AddedElements.Count: > 0 })
            GraphQlObjectInfos.SetLastUpdateTime((int)Query.All, 0);
        return isFirst;
    }
}
