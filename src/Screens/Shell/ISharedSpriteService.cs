namespace DODezade.Interfaces.Services;

/// <summary>The numbered tables of icons.</summary>
public interface ISharedSpriteService : IService;
