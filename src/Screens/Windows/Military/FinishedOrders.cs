namespace DODezade.UIComponents.Windows;

/// <summary>
/// An order that has gone from the list of a smithy or academy is done, but the village doesn't say so before it is asked again. Until
/// then the same would be offered once more.
/// </summary>
internal sealed class FinishedOrders(Action changed)
{
    private int known;
    private int village;

    /// <summary>The village is being asked.</summary>
    public bool IsVillageOld { get; private set; }

    public void Count(int villageId, int orders)
    {
        var isLess = village == villageId && orders < known;
        (village, known) = (villageId, orders);
        if (isLess)
            AskVillage(villageId).Done();
    }

    private async Promise AskVillage(int id)
    {
        IsVillageOld = true;
        try
        {
            await OwnVillage.PromiseGet(id);
        }
        finally
        {
            IsVillageOld = false;
            changed();
        }
    }
}
