/*
 * Makes the reports of a page announce their titles again, even unchanged ones, skipping empty
 * edges.
 */
namespace DODezade.Generated.GraphQL;

public partial class ReportInterfacePagination
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        foreach (var edge in edges ?? [])
            edge?.node?.TellTitle();
    }
}
