namespace RestAPI.Client;

/// <summary>A group of commands.</summary>
public interface IApiAccessor
{
    Configuration Configuration { get; set; }

    string GetBasePath();
}
