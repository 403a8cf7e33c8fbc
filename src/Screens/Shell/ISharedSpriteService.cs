namespace DODezade.Interfaces.Services;

/// <summary>The numbered tables of icons.</summary>
public interface ISharedSpriteService : IService
{
    SpriteCfg GeneralIcons { get; }

    /// <summary>By the number that is unique over all tribes.</summary>
    SpriteCfg TroopIcons { get; }

    /// <summary>By tribe × 1000 + type.</summary>
    SpriteCfg BuildingIcons { get; }

    /// <summary>Silhouettes by type, where a picture would be too small.</summary>
    SpriteCfg BuildingIconsSmall { get; }
}
