using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

// One pass over the source.
public partial class Repeat
{
    // False when the time of this frame is spent. The next one walks the source anew; the rows made so far are found again and
    // cost next to nothing.
    private bool RenderAll(Node template)
    {
        budget.Begin();
        // Each pass gives missing elements new rows; a pass that goes on finds its own again.
        if (!didStopRenderingLastFrame)
            firstMissingKey = nextMissingKey;
        nextMissingKey = firstMissingKey;
        currentlyInList.Clear();
        didRenderAtLeastOne = false;
        currentElementCount = 0;
        currentSiblingIndex = template.SiblingIndex + 1;
        lastInPass = null;
        foreach (var (element, index) in Elements())
        {
            if (!AddToList(element, index))
                return false;
        }

        return true;
    }

    // Returns whether there is time to go on.
    private bool AddToList(object? element, object index)
    {
        if ((limitAmountOfElements != 0 && currentlyInList.Count >= limitAmountOfElements)
            || IsFilteredOut(element, index)
            || ++currentElementCount <= skipAmountOfElements)
            return true;

        var key = RowKey.Of(element, index, ref nextMissingKey);
        currentlyInList.Add(key);
        Place(key, element, index);
        return !(didRenderAtLeastOne && budget.IsSpent(maxMsPerFrame));
    }

    private void Place(RowKey key, object? element, object index)
    {
        var isNew = !renderedObjects.TryGetValue(key, out var row) || row.Node.IsDestroyed;
        if (isNew)
            renderedObjects[key] = row = MakeRow(index);

        if (!ReferenceEquals(row.Repeatable.repeatObject, element))
            row.Repeatable.repeatObject = element;
        row.Repeatable.index = index;
        row.Repeatable.intIndex = currentElementCount - 1;
        if (orderOfElementsMatter && !StandsAt(row.Node, currentSiblingIndex))
            row.Node.SiblingIndex = currentSiblingIndex;
        currentSiblingIndex++;
        lastInPass = row.Repeatable;
        if (isNew)
            Show(row.Node);
    }

    private bool StandsAt(Node row, int index) => index < Node.Children.Count && ReferenceEquals(Node.Children[index], row);

    private void RemoveRowsOfMissingElements()
    {
        if (renderedObjects.Count > currentlyInList.Count)
        {
            foreach (var (key, row) in renderedObjects)
            {
                if (currentlyInList.Contains(key))
                    continue;
                renderedObjects.Remove(key);
                // It takes no room any more, though it lives to the end of the frame.
                row.Node.SetActive(false);
                row.Node.Destroy();
            }
        }

        if (ReferenceEquals(lastInPass, lastRenderedElement))
            return;
        if (!EngineObject.IsMissing(lastRenderedElement))
            lastRenderedElement.isLastElement = false;
        lastRenderedElement = lastInPass;
        if (lastInPass is not null)
            lastInPass.isLastElement = true;
    }
}
