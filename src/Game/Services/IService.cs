namespace DODezade.Interfaces.Services;

/// <summary>Marks an interface that <see cref="DODezade.Services.StageServiceProvider"/> hands out.</summary>
public interface IService;
