using Velmora.Rules;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>One of a hero's attributes while the player shares out points: what it would be with those that are chosen.</summary>
public class HeroAttributeItem : ObservableModel
{

    public HeroAttributeItem(HeroAttribute heroAttribute)
    {
        ArgumentNullException.ThrowIfNull(heroAttribute);
        attribute = heroAttribute;
        modifiedUsedPoints = heroAttribute.usedPoints;
        SetModifiedAttributeValue();
    }

    [ObservableValue] public HeroAttribute attribute { get; set => Set(ref field, value); }

    /// <summary>Points to be added.</summary>
    public int selectedPoints { get; private set; }

    /// <summary>Those of them that whoever shares out the points has agreed to.</summary>
    public int acceptedPoints { get; private set; }

    /// <summary>All its points, with those to be added. A view may write any number; whoever owns the row puts it right.</summary>
    [ObservableValue]
    public int modifiedUsedPoints
    {
        get;
        set
        {
            if (!Set(ref field, value))
                return;
            NotifyObservers(nameof(usedShare));
            NotifyObservers(nameof(isRaised));
        }
    }

    [ObservableValue] public bool isRaised => modifiedUsedPoints > attribute.usedPoints;

    /// <summary>The same as a share of all that it can take, from 0 to 1.</summary>
    [ObservableValue] public float usedShare => attribute.maxPoints > 0 ? (float)modifiedUsedPoints / attribute.maxPoints : 0;

    /// <summary>The share of the room left that the chosen points fill, from 0 to 1.</summary>
    [ObservableValue] public float selectedUnitPoints { get; private set => Set(ref field, value); }

    [ObservableValue] public float modifiedAttributeValue { get; private set => Set(ref field, value); }

    /// <summary>What the points in resources bring in an hour, if he makes some of each; 0 where the server doesn't tell.</summary>
    [ObservableValue] public int ofEachResource { get; private set => Set(ref field, value); }

    /// <summary>The same, if he makes a single one.</summary>
    [ObservableValue] public int ofOneResource { get; private set => Set(ref field, value); }

    /// <summary>The value is a fraction, to be shown in per cent.</summary>
    [ObservableValue] public bool valueIsPercentage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool addPointsDisabled { get; private set => Set(ref field, value); }

    public void SetPoint(int point)
    {
        selectedPoints = acceptedPoints = point - attribute.usedPoints;
        AdjustObservables();
    }

    [UICallable]
    public void AddPoint(int point)
    {
        selectedPoints += point;
        AdjustObservables();
    }

    public void AdjustObservables()
    {
        var room = attribute.maxPoints - attribute.usedPoints;
        selectedUnitPoints = room > 0 ? (float)selectedPoints / room : 0;
        modifiedUsedPoints = selectedPoints + attribute.usedPoints;
        SetModifiedAttributeValue();
    }

    public void SetModifiedAttributeValue()
    {
        valueIsPercentage = attribute.code switch
        {
            "power" or "productionPoints" => false,
            "offBonus" or "defBonus" => true,
            _ => valueIsPercentage,
        };
        modifiedAttributeValue = attribute.code switch
        {
            "power" => attribute.value + selectedPoints * attribute.valueBonus,
            "offBonus" or "defBonus" => (attribute.value + selectedPoints * (float)HeroPower.BonusOfPoint) / 100,
            "productionPoints" => attribute.value + selectedPoints,
            _ => attribute.value,
        };
        (ofEachResource, ofOneResource) = (Production(0), Production(1));

        int Production(int choice) => attribute.code == "productionPoints" ? (attribute.usedPoints + selectedPoints) * (attribute.pointWorth?.ElementAtOrDefault(choice) ?? 0) : 0;
    }

    public void UpdatePointAddDisabled(int availablePoints) =>
        addPointsDisabled = availablePoints < 1 || attribute.usedPoints + selectedPoints >= attribute.maxPoints;
}

public class InjectableHeroAttributeItem : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public HeroAttributeItem? heroAttributeItem { get; set => SetObject(ref field, value); }
}
