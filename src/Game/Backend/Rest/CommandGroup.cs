using System.Runtime.CompilerServices;
using RestAPI.Client;

namespace Velmora.Game.Backend.Rest;

/// <summary>The base of the generated command classes.</summary>
public abstract class CommandGroup(Configuration configuration) : IApiAccessor
{
    public virtual Configuration Configuration { get; set; } = configuration ?? throw new ArgumentNullException(nameof(configuration));

    public virtual string GetBasePath() => Configuration.ApiClient.BasePath;

    /// <summary>Begins a command; the name of the caller is that of the operation.</summary>
    protected CommandCall Call(string method, string path, [CallerMemberName] string operation = "") =>
        new(Configuration, method, path, $"{GetType().Name}->{operation}");
}
