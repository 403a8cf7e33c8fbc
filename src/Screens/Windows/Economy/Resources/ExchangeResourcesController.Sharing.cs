using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using Resource = DODezade.Generated.GraphQL.Resource;
using ResourceTypes = DODezade.Enums.ResourceTypes;

namespace DODezade.UIComponents.Popups.ExchangeResources;

// How the resources are shared out among the four kinds.
public partial class ExchangeResourcesController
{
    private Resource Stock => OwnVillage.Get(ownPlayer!.currentVillageId).resources!;

    private int EatenInAMinute => (int)Math.Ceiling(Math.Max(0, -Stock.cropBalance) / 60.0);

    /// <summary>What must be there for a goal: an army goes on eating until its lord has ordered what he exchanges for.</summary>
    private ResourceAmounts Needed =>
        new([targetResources.wood, targetResources.clay, targetResources.iron, targetResources.crop + (intention == Intention.None ? 0 : EatenInAMinute)]);

    private static string? NameOf(Intention intention) => intention switch
    {
        Intention.Upgrade => "buildingPossible",
        Intention.Merge => "mergePossible",
        Intention.Research => "researchPossible",
        Intention.Celebration => "celebrationPossible",
        Intention.ReviveHero => "reviveHero",
        _ => null,
    };

    private void InputResourcesChanged()
    {
        if (isUpdating)
            return;
        var before = new ResourceAmounts(resourcesWanted);
        for (var type = 1; type <= 4; type++)
        {
            var amount = Math.Clamp(resourcesInput.Get(type), 0, resourcesMax.Get(type));
            if (amount == before.Get(type))
                continue;
            (isShortened, lostOfEntered) = (false, 0);
            entered.Add(type);
            resourcesWanted.Set(type, amount, updateAmountArray: true);
            Distribute(amount - before.Get(type), type);
        }

        UpdateResources();
    }

    /// <summary>What the player has chosen stays, as far as it is still there.</summary>
    private void StockChanged()
    {
        var stock = Stock.resourceAmounts;
        // What has grown since he chose would only be a new rest, unless there was too little.
        var hadEnough = rest >= 0 && originalResources.sum >= Needed.sum;
        if (stock.Equals(originalResources) || (anythingChanged && hadEnough && stock.sum >= originalResources.sum))
            return;
        var (fitted, wasChosen) = (rest >= 0, anythingChanged);
        // What an army eats in a minute is no news.
        var wasSpent = !stock.IsMoreOrEqualThanWithoutCrop(originalResources) || originalResources.sum - stock.sum > Math.Max(1, EatenInAMinute);
        originalResources = new(stock);
        if (troopInfo is not null && targetResources.sum > 0)
        {
            maximumBuildableAmount = CountPossible();
            isShortened |= wasSpent && desiredBuildableAmount > maximumBuildableAmount;
            desiredBuildableAmount = Math.Min(desiredBuildableAmount, maximumBuildableAmount);
        }

        if (isAutomatic)
        {
            DesiredBuildableAmountChanged();
            // What was refused because of that fits again.
            if (wasSpent && errorMessage.Length > 0)
                (isShortened, errorMessage) = (true, "");
            return;
        }

        if (!wasChosen)
            resourcesWanted.Set(originalResources);
        rest = originalResources.sum - resourcesWanted.sum;
        if (rest < 0 && fitted)
        {
            GiveBack();
            // An army gets what he entered only when nothing else is left; a hundredth of it isn't worth a word.
            if (wasSpent || lostOfEntered > resourcesWanted.sum / 100)
                (isShortened, errorMessage) = (true, "");
        }

        UpdateResources();
    }

    // First from what he didn't enter himself, and there from what his goal doesn't need.
    private void GiveBack()
    {
        var (wanted, most, missing) = (resourcesWanted.GetAsArray(), resourcesMax.GetAsArray(), -rest);
        bool IsKept(int place) => resourceLocked[place + 1] || entered.Contains(place + 1);
        if (intention != Intention.None)
            missing = Share.RoundRobin(wanted, most, missing, place => IsKept(place) || wanted[place] <= targetResources.Get(place + 1));
        missing = Share.RoundRobin(wanted, most, missing, IsKept);
        lostOfEntered += missing;
        Share.RoundRobin(wanted, most, missing, static _ => false);
        resourcesWanted.Set(new ResourceAmounts(wanted));
    }

    private int CountPossible() => Math.Min(resourcesMax.Divide(targetResources), originalResources.sum / targetResources.sum);

    /// <summary>
    /// A large army eats while its lord counts, and the server gives no more than there is by then. What will be missing comes off what grows most,
    /// or of what a goal needs least; if it was too much, the server shares it out.
    /// </summary>
    private int[] WithoutEaten()
    {
        var stock = Stock;
        stock.UpdateValues(resetFirstCalculation: false);
        var eaten = originalResources.sum - stock.additionalInfo.Sum(static info => info.valueFloored) + (Math.Max(0, -stock.cropBalance) * SecondsOnTheWay / 3600);
        var wanted = resourcesWanted.GetAsArray();
        if (rest >= 0 && eaten > rest)
        {
            var needed = intention == Intention.None ? originalResources : targetResources;
            var most = Enumerable.Range(0, 4).MaxBy(place => wanted[place] - needed.Get(place + 1));
            wanted[most] = Math.Max(0, wanted[most] - eaten + rest);
        }

        return wanted;
    }

    private void FeedForGoal()
    {
        var food = Math.Min(rest, Needed.crop - Math.Max(targetResources.crop, resourcesWanted.crop));
        if (food <= 0)
            return;
        resourcesWanted.Add((int)ResourceTypes.Crop, food, updateAmountArray: true);
        UpdateResources();
    }

    private void PlaceRest()
    {
        FeedForGoal();
        if (rest <= 0)
            return;
        if (prioritizedResourceType != ResourceTypes.None)
        {
            var fits = Math.Min(resourcesMax.Get(prioritizedResourceType) - resourcesWanted.Get(prioritizedResourceType), rest);
            resourcesWanted.Add((int)prioritizedResourceType, fits, updateAmountArray: true);
            rest -= fits;
        }

        Place(-rest, 0);
    }

    private void Place(int amount, int originatingType)
    {
        Distribute(amount, originatingType);
        UpdateResources();
    }

    // What one resource gains, first the rest and then the others give, and the other way round.
    private void Distribute(int amount, int originatingType)
    {
        if (amount > 0 && rest > 0)
            amount -= Math.Min(amount, rest);
        var shared = resourcesWanted.GetAsArray();
        Share.RoundRobin(shared, resourcesMax.GetAsArray(), amount, type => type + 1 == originatingType || resourceLocked[type + 1]);
        for (var type = 1; type <= 4; type++)
            resourcesWanted.Set(type, shared[type - 1], updateAmountArray: type == 4);
    }

    private void UpdateResources()
    {
        isUpdating = true;
        for (var type = 1; type <= 4; type++)
            resourcesWanted.Set(type, Math.Min(resourcesWanted.Get(type), resourcesMax.Get(type)), updateAmountArray: type == 4);
        rest = originalResources.sum - resourcesWanted.sum;
        resourcesDelta.Set(resourcesWanted);
        resourcesDelta.Subtract(originalResources);
        buildableAmount = resourcesWanted.Divide(targetResources);
        resourcesInput.Set(resourcesWanted);
        anythingChanged = !resourcesWanted.Equals(originalResources);
        isGoalReached = buildableAmount >= 1 && rest >= 0 && Math.Min(resourcesMax.crop, resourcesWanted.crop + rest) >= Needed.crop;
        goalKey = NameOf(intention) is { } name ? $"exchangeResources_{name}_{isGoalReached}" : "";
        isUpdating = false;
    }
}
