/*
 * Walks through the test pages in their order, taps their buttons and checks the text that Copy
 * puts on the clipboard. Expect does this for one page and Next moves on, so the calls depend on
 * each other: a page is found only if the one before it was left. The constructor opens the screen
 * in a headless program that all steps share.
 */
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;
using Velmora.Screens.Testing;

namespace Velmora.Tests.Client.Plugins;

/// <summary>The pages on which testers try the plug-in modules by hand.</summary>
public sealed class TestPagesTests : IDisposable
{
    private readonly Headless program = new();

    public TestPagesTests()
    {
        Scenes.Register("plugins", PluginsScreen.Build);
        Scenes.Load("plugins").Done();
        program.Run(seconds: 0.5);
    }

    public void Dispose() => program.Dispose();

    [Fact]
    public void Every_page_tries_its_module_and_tells_in_the_log_what_came_of_it()
    {
        // Must be set before the push page logs in, because that login asks this service for the
        // token.
        OutsideServices.PushMessages = new Messenger();

        Expect("Settings", ["State"], "PluginFramework.Config.Settings.StageIAPSettings\n\tProductIds: gold.0050,", "\n\tPushMessagingModuleService(all): True");
        Expect("Settings", ["Testing Endpoint"], "] - No testing endpoint defined");
        Next();
        Expect("Tracking", ["Sandbox", "Init", "Join Clan", "State"], "Click: Init, Sandbox: True", "State: Initialized", "clan_id=1,\nclan_level=1");
        Next();
        Expect("Analytics", ["State"], "State: Ready");
        Next();
        Expect("Crash reports", ["Init", "State"], "State: Ready", "Data collection: True");
        // The text "   at " shows that the stack trace is logged along with the message.
        Expect("Crash reports", ["Force system exception"], "] - Forced test exception! Please ignore!", "   at ");
        Expect("Crash reports", ["Force fatal crash", "Back"], "Click: Force fatal crash");
        Next();
        Expect("SDK core", ["Init"], "The SDK core could be started.");
        Next();
        // Only the end of the token may be shown: "the device's long token" has 23 characters, of
        // which the last four are left.
        Expect("Push messages", ["Login", "State"], "test3: Subscribed", "Token: …oken (23 characters)");
        Next();
        // The store isn't open, and nothing is chosen.
        Expect("Purchases", ["List packages", "Purchase"]);
        // Expect was given no lines to look for, so the whole text is compared here: listing
        // packages wrote nothing, and the purchase left no more than its click.
        Assert.Equal("Click: Purchase\n", Device.Clipboard);
        // The package has to be tapped between listing and buying, since Purchase acts on the
        // chosen one.
        Expect("Purchases", ["Init", "List packages", "0150 (0.00 €)", "Purchase"], "IAP ready", "Purchase product: gold.0150", "Book product: gold.0150", "Receipt: …");
        Expect("Purchases", ["Finish Transaction", "State"], "Finish transaction for product: gold.0150", "State:\nInitialized\n");
        Next();
        Expect("Adverts", ["Rewarded video"], "] - Rewarded video wasn't shown, it wasn't ready!");
        Next();
        // The pages form a ring: Next on the last one leads to the first, and Previous leads back.
        program.Find("Settings");
        program.TapText("Previous");
        program.Run(seconds: 0.5);
        program.Find("Adverts");
        // Several steps fail on purpose, but in the whole tour only one failure may count as an
        // error of the program.
        Assert.Single(program.Errors);

        // One entry longer than the limit shows that Copy cuts the text to 50,000 characters.
        Log.Info(new('x', 60_000));
        program.TapText("Copy");
        Assert.Equal(50_000, Device.Clipboard.Length);
        Assert.Matches(@"^v\d+\.\d+\.\d+ b\d{6}$", BuildInfoService.GetBuildVersionInfo().VersionString());
    }

    private void Next()
    {
        program.TapText("Next");
        program.Run(seconds: 0.5);
    }

    private void Expect(string page, string[] taps, params string[] lines)
    {
        program.Find(page);
        // Empties the log first, so a line from an earlier step can't satisfy this check.
        program.TapText("Clear");
        foreach (var tap in taps)
        {
            program.TapText(tap);
            program.Run(seconds: 0.5);
        }

        program.TapText("Copy");
        // Each line must occur somewhere in the text; their order isn't checked.
        Assert.All(lines, line => Assert.Contains(line, Device.Clipboard));
    }

    private sealed class Messenger : IPushMessages
    {
        public event Action<string>? TokenReceived;

        public event Action<PushMessage> MessageReceived { add { } remove { } }

        public event Action<string> LinkActivated { add { } remove { } }

        public string? StartLink => null;

        public Promise DeleteToken() => Promise.Resolved();

        public Promise RequestToken()
        {
            // Raised before the promise is returned, so the token is known by the time the request
            // counts as done.
            TokenReceived?.Invoke("the device's long token");
            return Promise.Resolved();
        }

        public Promise Subscribe(string topic) => Promise.Resolved();

        public Promise Unsubscribe(string topic) => Promise.Resolved();
    }
}
