namespace RADadedudev;

/// <summary>A server object that can be fetched by itself.</summary>
public interface IFetchableServerObject
{
    string? GetServerId();
}
