/*
 * Checks that PageOrder prefers an exact name to a longer one containing it.
 */
using Velmora.LocalWorld.Answers;

namespace Velmora.Tests.World.Queries;

public sealed class PageOrderTests
{
    [Theory]
    [InlineData("Ash", "Ash")]
    [InlineData("ford", "Ashford")]
    public void A_name_leads_to_its_own_page_before_that_of_a_longer_one(string name, string found)
    {
        // Ashford comes first and contains Ash too, so a page of one entry shows which is
        // preferred.
        string[] all = ["Ashford", "Oak", "Ash"];
        var page = new PageOrder(First: 1, After: null, Last: 0, Before: null, Rank: 0, name).Cut(all, entry => Array.IndexOf(all, entry), entry => entry, (entry, _) => entry);
        Assert.Equal(found, Assert.Single(page.edges).node);
    }
}
