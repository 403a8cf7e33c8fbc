/*
 * Checks that login, push messages and adverts keep the right order while their outside services
 * answer late, fail or need a check first. Each service is replaced by a nested class that notes
 * what it was asked. The tests decide when an answer comes, through Started, Failed or the promise
 * Answer, and then compare the notes or the state changes.
 */
using System.Reflection;
using PluginFramework.Core.Code;
using PluginFramework.Modules.Module.Settings;
using PluginFramework.Modules.PushMessaging.Code;
using Plugins.Modules.Ads.Code;
using Velmora.Game.Plugins;

namespace Velmora.Tests.Client.Plugins;

/// <summary>Modules whose outside service answers when it likes.</summary>
public sealed class ProviderTests : IDisposable
{
    public void Dispose() => Stage.Clear();

    [Fact]
    public void A_login_waits_for_the_providers_start_and_is_tried_once_more()
    {
        var login = Provider.Instance!;
        var told = new List<string>();
        login.StateChange += (_, now) => told.Add(now);
        login.LoginFinished += success => told.Add($"finished {success}");

        // The provider hasn't started, so the login is only remembered. The logout that follows
        // changes no state and doesn't cancel it.
        login.Login(LoginMode.PromptOnce);
        login.Logout();
        Assert.Equal(["Init", "Login"], told);

        login.Started();
        login.Failed();
        // The first failure leads to a second try without any event. This one ends the login,
        // although it asks for a retry as well.
        login.Failed();

        // Two tries prove that DoLogin didn't run before Started: once after the start and once
        // for the retry.
        Assert.Equal((LoginMode.PromptOnce, 2), (login.LoginMode, login.Tries));
        Assert.Equal(["Initialized", "Login", "Initialized", "finished False"], told.Skip(2));
    }

    [Fact]
    public void A_topic_that_is_no_longer_wanted_is_left_as_soon_as_it_was_joined_also_when_the_old_token_stays()
    {
        var service = new Topics();
        OutsideServices.PushMessages = service;
        var push = PushMessagingModuleService.Instance!;
        push.UpdateSubscription("news", true);
        Assert.Empty(service.Asked);

        // The module starts here. Its call to delete the old token is rejected, and it must carry
        // on with topics all the same.
        Stage.Update();
        push.UpdateSubscription("news", true);
        // Joining is still unanswered, so leaving must wait; sent at once, the two requests could
        // overtake each other.
        push.UpdateSubscription("news", false);
        Assert.Equal(["+news"], service.Asked);

        // Releases the waiting request to leave. That one gets the same promise, which is now
        // settled, so the subscription is already off in the last check.
        service.Answer.Resolve();
        Assert.Equal(["+news", "-news"], service.Asked);
        Assert.False(push.ActiveSubscriptions["news"]);
    }

    [Fact]
    public void Adverts_are_asked_how_they_were_built_in_before_they_start()
    {
        OutsideServices.Adverts = DispatchProxy.Create<IAdverts, Adverts>();
        PluginFrameworkSettings.Get<AdsModuleSettings>()!.ApplicationKeyAndroid = "a key";

        AdsModuleService.Instance!.Init();

        // Subscribing to an event of the interface also passes through the proxy, as a call whose
        // name starts with "add_", and is left out of the order.
        Assert.Equal(["Validate", "SetConsent", "Start"], ((Adverts)OutsideServices.Adverts).Asked.Where(static call => !call.StartsWith("add_")));
    }

    /// <summary>
    /// DispatchProxy derives a class from this one at run time, so it can't be sealed. Every call
    /// on the interface ends in Invoke, which notes the name and returns null.
    /// </summary>
    private class Adverts : DispatchProxy
    {
        public List<string> Asked { get; } = [];

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            Asked.Add(targetMethod!.Name);
            return null;
        }
    }

    private sealed class Provider : ALoginService<Provider>
    {
        public int Tries { get; private set; }

        public void Started() => InitSuccess();

        public void Failed() => LoginFailed(retry: true);

        /// <summary>
        /// Left empty so that the start stays open until a test calls Started.
        /// </summary>
        protected override void DoInit()
        {
        }

        protected override void DoLogin() => Tries++;

        protected override void DoLogout()
        {
        }
    }

    private sealed class Topics : IPushMessages
    {
        public event Action<string> TokenReceived { add { } remove { } }

        public event Action<PushMessage> MessageReceived { add { } remove { } }

        public event Action<string> LinkActivated { add { } remove { } }

        public List<string> Asked { get; } = [];

        public Promise Answer { get; } = new();

        public string? StartLink => null;

        /// <summary>As on a device without a line.</summary>
        public Promise DeleteToken() => Promise.Rejected(new InvalidOperationException("No connection"));

        public Promise RequestToken() => Promise.Resolved();

        public Promise Subscribe(string topic)
        {
            Asked.Add("+" + topic);
            return Answer;
        }

        public Promise Unsubscribe(string topic)
        {
            Asked.Add("-" + topic);
            return Answer;
        }
    }
}
