namespace DODezade.UIComponents;

/// <summary>Makes a view when its condition holds for the first time; from then on it is shown and hidden.</summary>
public sealed class BlueprintInstantiatorOnCondition : Visibility
{
    private Node? instantiatedObject;

    [Stored] public ViewBlueprint? blueprint { get; set; }

    /// <summary>Where the view is put; without one, below this node.</summary>
    [Stored] public Node? parent { get; set; }

    [Stored] public bool setAsFirstSibling { get; set; }

    public override void UpdateValue(object? newVal, bool changeVisibilityIfNecessary = true)
    {
        var isWanted = EvaluateLogics();
        if (isWanted && instantiatedObject is null && blueprint is not null)
        {
            instantiatedObject = blueprint.Make(parent ?? Node);
            if (setAsFirstSibling)
                instantiatedObject.SiblingIndex = 0;
        }

        instantiatedObject?.SetActive(isWanted);
    }
}
