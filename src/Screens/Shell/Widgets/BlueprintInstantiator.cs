/*
 * Keeps one made view for each number and has at most one of them active. A change of number hides
 * the current view, then shows the kept one or makes it from its blueprint.
 */
namespace DODezade.UIComponents;

/// <summary>Shows one of several views, chosen by a number. Each is made once.</summary>
public sealed class BlueprintInstantiator : InjectableViewModel
{
    private readonly Dictionary<int, Node> oldInstantiatedBlueprints = [];

    [ObservableValue, InjectableValue]
    public int chosenBlueprintNumber
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    /// <summary>By number, counted from 0.</summary>
    [Stored] public List<ViewBlueprint> blueprints { get; set; } = [];

    public Node? InstantiatedBlueprint { get; private set; }

    public override void OnInjectedValueChanged()
    {
        InstantiatedBlueprint?.SetActive(false);
        InstantiatedBlueprint = null;
        if (!oldInstantiatedBlueprints.TryGetValue(chosenBlueprintNumber, out var node))
        {
            // With three blueprints, 0 to 2 are valid; for 3 or -1 nothing is shown, as the old
            // view is already hidden.
            if (chosenBlueprintNumber < 0 || chosenBlueprintNumber >= blueprints.Count)
                return;
            node = oldInstantiatedBlueprints[chosenBlueprintNumber] = blueprints[chosenBlueprintNumber].Make(Node);
            Databinding.ReInitializeAllUnder(node);
        }

        node.SetActive(true);
        InstantiatedBlueprint = node;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // Number 0 is the default and may never count as a change in the setter, so the first view
        // is asked for here.
        OnInjectedValueChanged();
    }
}
