using System.Numerics;
using DODezade.Utilities;
using RestAPI.Client;
using Velmora.Framework;
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>
/// A place for one of the hero's things: a cell of his bag, or where he wears it. A thing that is dropped here flies into its
/// place and stays there until the server's new state is shown.
/// </summary>
public class InventoryDroppable : Droppable
{
    private const float transitionDuration = 0.5f;

    private static Action? putBack;

    static InventoryDroppable() => ProcessState.OnReset(static () => putBack = null);

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public HeroInventoryItem? item
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            StopObserving(field);
            SetObject(ref field, value);
            ObserveWhole(value, UpdateFading, deepObserve: true, instantlyCallWhenFilled: true);
        }
    }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public Category currentFilter
    {
        get;
        set
        {
            if (Set(ref field, value))
                UpdateFading();
        }
    }

    /// <summary>The player looks for something else.</summary>
    [ObservableValue] public bool isFaded { get; private set => Set(ref field, value); }

    /// <summary>Its place, less one: a cell counts from 0, and where something is worn from -2 down.</summary>
    [ObservableValue, InjectableValue(acceptsConstant = true)]
    public int placeId { get; set => Set(ref field, value); }

    /// <summary>All for a cell of the bag.</summary>
    [Stored] public Category fittingCategory { get; set; }

    /// <summary>What shows the thing, and is dragged.</summary>
    [Stored] public Node? ItemSceneNode { get; set; }

    [Stored] public bool isInventorySlot { get; set; }

    /// <summary>Things that are still in the air go back to their places; new ones can be picked up.</summary>
    public static void CleanupAnyDraggedObject()
    {
        var cleanup = putBack;
        putBack = null;
        cleanup?.Invoke();
    }

    public override bool IsDroppable(DraggableObject draggedObj)
    {
        if (draggedObj.draggable is not HeroInventoryItem dragged || (fittingCategory != Category.All && fittingCategory != dragged.heroItemCategory))
            return false;
        // Only what helps by itself is kept ready; the rest is used from his bag.
        if (fittingCategory == Category.Consumable && dragged.typeIdEnum is not (HeroInventoryItem.TypeIdEnum.Ointment
            or HeroInventoryItem.TypeIdEnum.SmallBandage or HeroInventoryItem.TypeIdEnum.Bandage or HeroInventoryItem.TypeIdEnum.Cage))
            return false;
        // What the player doesn't look at is not to be moved by accident.
        if (IsFilteredOut)
            return false;
        return isInventorySlot || fittingCategory == Category.Consumable || OwnHero.GetFromOwnPlayerHero().status?.statusEnum == HeroStatus.Status.Idle;
    }

    public override void OnDropped(DraggableObject draggedObj, Action cleanupDraggedElement)
    {
        var dragged = (HeroInventoryItem)draggedObj.draggable!;
        if (!ReferenceEquals(draggedObj.objectToDrag, ItemSceneNode) && fittingCategory != Category.Consumable)
        {
            Carry(draggedObj, dragged, cleanupDraggedElement).Done();
            return;
        }

        draggedObj.ResetDraggedObject();
        cleanupDraggedElement();
        // The player says how many go into the bag.
        if (fittingCategory == Category.Consumable && dragged.placeId > 0)
        {
            Opener.ShowPopup<HeroConsumableItemPopupController>(
                DetailWindows.HeroConsumableItemPopup, popup => popup.Setup(dragged, Purpose.Equip));
        }
    }

    private bool IsFilteredOut => currentFilter != Category.All && item is not null && item.heroItemCategory != currentFilter;

    private void UpdateFading() => isFaded = isInventorySlot && IsFilteredOut;

    private async Promise Carry(DraggableObject carried, HeroInventoryItem dragged, Action cleanupDraggedElement)
    {
        CleanupAnyDraggedObject();
        // One at a time: until the new state is there, nobody knows what lies where.
        DraggableObject.GloballyDisable = true;
        var flights = new List<Tween>();
        var landed = Fly(carried.objectToDrag!, Node.WorldPosition, flights);
        Node? other = null;
        PositionInfo? placeOfOther = null;
        if (item is not null && dragged.placeId > 0)
        {
            other = ItemSceneNode!;
            placeOfOther = PositionInfo.Of(other.Get<Box>()!);
            other.SetParent(carried.objectToDrag!.Parent);
            _ = Fly(other, carried.StartPosition, flights);
        }

        putBack = () =>
        {
            flights.ForEach(static flight => flight.Kill());
            if (other is { IsDestroyed: false })
            {
                Log.Info($"CleanupFormerObject {other.Name}");
                Return(other, placeOfOther!);
            }

            carried.ResetDraggedObject();
            cleanupDraggedElement();
            Databinding.ReInitializeAllUnder(carried.Node);
            DraggableObject.GloballyDisable = false;
        };
        var mine = putBack;
        try
        {
            // The thing flies while the server thinks.
            await dragged.Move(placeId + 1, dragged.amount);
            await landed;
            OwnHero.GetFromOwnPlayerHero().Update((int)OwnHero.Query.All);
            await Promise.All(HeroInventoryItem.PromiseCollectionGetFromOwnPlayerHeroInventory(), HeroEquipment.PromiseGetFromOwnPlayerHeroEquipment());
        }
        catch (ApiException)
        {
            // The thing goes back to its place, and that says it.
        }
        finally
        {
            if (putBack == mine)
                CleanupAnyDraggedObject();
        }
    }

    private static void Return(Node node, PositionInfo place)
    {
        if (place.Parent is { IsDestroyed: false })
            place.Reset(node.Get<Box>()!);
        else
            node.Destroy();
        Databinding.ReInitializeAllUnder(node);
    }

    private static Promise Fly(Node node, Vector3 to, List<Tween> flights)
    {
        var landed = new Promise();
        flights.Add(Tween.To(() => node.WorldPosition, place => node.WorldPosition = place, to, transitionDuration).For(node).Then(landed.Resolve));
        return landed;
    }
}
