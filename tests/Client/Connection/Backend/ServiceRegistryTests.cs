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

    [Fact]
    public void A_service_is_found_by_its_interface_and_a_missing_one_is_told_each_time()
    {
        var registry = Registry(new Clipboard());

        Assert.Same(registry.Node.Get<Clipboard>(), StageServiceProvider.Get<IClipboardService>());
        Assert.True(StageServiceProvider.Get<IBuildSettingsService>().BuildSettings.isDevelopBuild);
        Assert.Empty(log);

        Assert.Null(StageServiceProvider.Get<IDeviceFunctionsService>());
        Assert.Null(StageServiceProvider.Get<IDeviceFunctionsService>());
        Assert.Equal(2, log.Count(entry => entry.Text == "StageServiceProvider: Can't find DODezade.Interfaces.Services.IDeviceFunctionsService implementation."));
    }

    [Fact]
    public void The_first_registry_stays_until_it_is_destroyed()
    {
        var first = Registry(new Clipboard());
        var second = Registry();

        Assert.True(second.IsDestroyed);
        Assert.Same(first, StageServiceProvider.Instance);
        Assert.Equal(LogLevel.Warning, Assert.Single(log).Level);

        first.Node.DestroyNow();
        Assert.Null(StageServiceProvider.Instance);
        Assert.Same(Registry(), StageServiceProvider.Instance);
    }

    private static StageServiceProvider Registry(params Component[] services)
    {
        var node = new Node("Services");
        node.Add<GameHelper>().frameworkConfig = new ConfigGraphQL();
        node.Add<BuildSettingsService>().jsonSettingsFile = """{ "isDevelopBuild": true }""";
        var registry = node.Add<StageServiceProvider>();
        foreach (var service in services)
            node.Add(service);
        node.EnterScene(Scenes.Lasting);
        return registry;
    }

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
