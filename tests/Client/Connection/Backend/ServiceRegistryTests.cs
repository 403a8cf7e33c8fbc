/*
 * Tests how StageServiceProvider finds services by interface and what it logs when one is missing.
 * Registry builds a node with the settings, the provider and the given services, then enters it
 * into a scene. The constructor collects log entries through the static Log.Written event, and
 * Dispose takes the handler off and clears the stage, so that neither reaches into the next test.
 */
using RADadedudev.GraphQL;

namespace Velmora.Tests.Client.Backend;

public sealed class ServiceRegistryTests : IDisposable
{
    private readonly List<LogEntry> log = [];

    public ServiceRegistryTests() => Log.Written += log.Add;

    public void Dispose()
    {
        Log.Written -= log.Add;
        Stage.Clear();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_service_is_found_by_its_interface_and_a_missing_one_is_told_each_time(bool isDevelopBuild)
    {
        var registry = Registry(isDevelopBuild, new Clipboard());

        // Developers are told at the start, too.
        var atStart = log.ToArray();
        // Only a develop build reports the missing service before anybody asks for it.
        Assert.Equal(isDevelopBuild ? 1 : 0, atStart.Count(IsMissing<IDeviceFunctionsService>));
        Assert.Same(registry.Node.Get<Clipboard>(), StageServiceProvider.Get<IClipboardService>());
        Assert.Equal(isDevelopBuild, StageServiceProvider.Get<IBuildSettingsService>().BuildSettings.isDevelopBuild);
        // The two lookups above succeeded, so they must not have added an entry.
        Assert.Equal(atStart, log);
        // The base interface IService must not be reported as a missing service either.
        Assert.DoesNotContain(log, entry => IsMissing<IClipboardService>(entry) || IsMissing<IBuildSettingsService>(entry) || IsMissing<IService>(entry));

        // Two lookups give two entries: a miss is not remembered to keep the log quiet.
        Assert.Null(StageServiceProvider.Get<IDeviceFunctionsService>());
        Assert.Null(StageServiceProvider.Get<IDeviceFunctionsService>());
        Assert.Equal(2, log.Skip(atStart.Length).Count(IsMissing<IDeviceFunctionsService>));
    }

    /// <summary>
    /// A second registry destroys itself with one warning and leaves Instance alone. Once the first
    /// is destroyed Instance is null, and the next registry can take its place.
    /// </summary>
    [Fact]
    public void The_first_registry_stays_until_it_is_destroyed()
    {
        var first = Registry(isDevelopBuild: false, new Clipboard());
        var second = Registry(isDevelopBuild: false);

        Assert.True(second.IsDestroyed);
        Assert.Same(first, StageServiceProvider.Instance);
        Assert.Equal(LogLevel.Warning, Assert.Single(log).Level);

        first.Node.DestroyNow();
        Assert.Null(StageServiceProvider.Instance);
        Assert.Same(Registry(isDevelopBuild: false), StageServiceProvider.Instance);
    }

    /// <summary>
    /// Compares the whole text, so a change to the wording of the message breaks the counts above.
    /// </summary>
    private static bool IsMissing<T>(LogEntry entry) => entry.Text == $"StageServiceProvider: Can't find {typeof(T).FullName} implementation.";

    /// <summary>
    /// The services are added after the provider but before EnterScene, so they are on the node
    /// when it enters. The develop flag travels through the settings JSON; "{}" leaves it false.
    /// </summary>
    private static StageServiceProvider Registry(bool isDevelopBuild, params Component[] services)
    {
        var node = new Node("Services");
        node.Add<GameHelper>().frameworkConfig = new ConfigGraphQL();
        node.Add<BuildSettingsService>().jsonSettingsFile = isDevelopBuild ? """{ "isDevelopBuild": true }""" : "{}";
        var registry = node.Add<StageServiceProvider>();
        foreach (var service in services)
            node.Add(service);
        node.EnterScene(Scenes.Lasting);
        return registry;
    }

    /// <summary>
    /// Does nothing, because the tests only check which instance the lookup returns.
    /// </summary>
    private sealed class Clipboard : Component, IClipboardService
    {
        public void Copy<T>(T data)
        {
        }

        public T? Paste<T>() => default;

        public bool Check<T>() => false;

        public void ClearClipboard()
        {
        }
    }
}
