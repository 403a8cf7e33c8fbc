using DODezade.Enums;

namespace Velmora.Game.Model;

/// <summary>Why a building can't be ordered now, as the player is told: the text "notPossible" and this number. What the server knows, and two reasons more.</summary>
public enum BuildingObstacle
{
    None = GeneralErrorType.None,
    NotEnoughResources = GeneralErrorType.NotEnoughResources,
    NegativeCropProduction = GeneralErrorType.NegativeCropProduction,
    FreeCrop = GeneralErrorType.FreeCrop,
    ExtendWarehouse = GeneralErrorType.ExtendWarehouse,
    ExtendGranary = GeneralErrorType.ExtendGranary,
    ExtendWarehouseAndGranary = GeneralErrorType.ExtendWarehouseAndGranary,
    MaxReached = GeneralErrorType.MaxReached,
    RequirementMissing = GeneralErrorType.RequirementMissing,
    QueueFull = GeneralErrorType.QueueFull,
    Forbidden = GeneralErrorType.Forbidden,
    MaxWillBeReached = GeneralErrorType.MaxWillBeReached,

    /// <summary>The queue is full, and the master builder has an order for the place that becomes free.</summary>
    BuildersArePromised = 101,

    /// <summary>The world has a reason of its own, and its own words for it.</summary>
    RefusedByWorld = 102,
}
