/*
 * Makes the rows that Place asks for: MakeRow takes a prepared one or copies the template, Place
 * then gives it its element, and only after that Show activates it. From StartPool to EndPool,
 * each new frame tops up the prepared rows, within the same time budget that a pass uses.
 */
using Velmora.Engine;

namespace RADadedudev;

// Making rows, and keeping some ready.
public partial class Repeat
{
    private readonly Queue<Node> pooledInstances = new();
    private bool didInitializeNewTemplate;
    private bool hasPool;

    /// <summary>Replaces the prepared rows by new ones.</summary>
    public void ResetPooledInstances()
    {
        while (pooledInstances.TryDequeue(out var row))
            row.Destroy();
    }

    private void StartPool()
    {
        // hasPool keeps a second call from subscribing twice, and tells EndPool whether there is
        // anything to undo.
        if (poolInstanceAmount <= 0 || hasPool || GameHelper.instance is not { } scheduler)
            return;
        hasPool = true;
        scheduler.OnNewFrame += CheckPoolInstances;
    }

    private void EndPool()
    {
        if (hasPool && GameHelper.instance is { } scheduler)
            scheduler.OnNewFrame -= CheckPoolInstances;
    }

    private void CheckPoolInstances()
    {
        if (pooledInstances.Count >= poolInstanceAmount || EngineObject.IsMissing(rowTemplate))
            return;
        budget.Begin();
        // Time is checked before each copy: with a limit of 3 ms and copies of 2 ms, two are made
        // and the third waits.
        for (var i = 0; i < poolInstanceRate && pooledInstances.Count < poolInstanceAmount && !budget.IsSpent(maxMsPerFrame); i++)
            pooledInstances.Enqueue(rowTemplate.Copy(Node));
    }

    private Row MakeRow(object index)
    {
        // AddToList stops a pass only once this is set, so each frame adds at least one row,
        // however little time is left.
        didRenderAtLeastOne = true;
        var node = pooledInstances.TryDequeue(out var pooled) ? pooled : rowTemplate!.Copy(Node);
        node.Name = $"{rowTemplate!.Name}({index})";
        var repeatable = node.GetOrAdd<Repeatable>();
        repeatable.parentRepeater = this;
        return new(node, repeatable);
    }

    private void Show(Node row)
    {
        row.SetActive(true);
        if (containsVisibilityComponents)
            ReInitializeAllUnder(row);
        if (!takeFirstInstanceAsNewTemplate || didInitializeNewTemplate)
            return;

        didInitializeNewTemplate = true;
        var old = rowTemplate!;
        var copy = row.Copy();
        copy.SetActive(false);
        // Rows are named after the template; without this the next would be called "Item(0)(1)"
        // instead of "Item(1)".
        copy.Name = old.Name;
        DeleteAddedSceneNodes(old, copy);
        rowTemplate = copy;
    }

    // What the row gained while running would come again in every copy.
    private static void DeleteAddedSceneNodes(Node template, Node copy)
    {
        // Walks a snapshot, as DestroyNow takes children away during the loop.
        foreach (var child in copy.Children.ToArray())
        {
            if (template.Children.FirstOrDefault(original => child.Name.StartsWith(original.Name, StringComparison.Ordinal)) is { } original)
                DeleteAddedSceneNodes(original, child);
            else
                child.DestroyNow();
        }
    }
}
