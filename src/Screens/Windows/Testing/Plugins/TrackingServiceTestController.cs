/*
 * Sends one fixed example of each tracking event by hand, so that its arrival can be checked.
 * Every button goes through Tracking; when that is null the click is still logged, but nothing is
 * sent.
 */
namespace PluginFramework.Core.Code;

public sealed class TrackingServiceTestController : PluginTestController
{
    /// <summary>
    /// The balances are those after the change, counted from the 1000 of the login: 1010 after
    /// earning 10, 990 after spending 10. They are constants, so repeated presses don't add up.
    /// Init reads toggleSandbox when pressed, both for the call and for the text in the log.
    /// </summary>
    public TrackingServiceTestController() => buttons =
    [
        new("Init", () => Tracking?.Init(toggleSandbox), () => $", Sandbox: {toggleSandbox}"),
        new("State", ShowState),
        new("Account creation", static () => Tracking?.AccountCreation("test", "testPlayerId1", "testAvatarId1", "testUserAccountId1")),
        new("Login", static () => Tracking?.Login("0", "testPlayerId1", "testAvatarId1", "testUserAccountId1", playerLevel: 1, "testClanId1", clanLevel: 1, goldBalance: 1000)),
        new("Logout", static () => Tracking?.Logout()),
        new("Sign Up", static () => Tracking?.SignUp("test")),
        new("Complete Quest", static () => Tracking?.CompleteQuest("0")),
        new("Purchase Product", static () => Tracking?.PurchaseProduct("test", amount: 1, "EUR", "test")),
        new("Earn Gold", static () => Tracking?.EarnGold(balance: 1010, amount: 10, "test")),
        new("Spend Gold", static () => Tracking?.SpendGold(balance: 990, amount: 10, "test")),
        new("Player Level Up", static () => Tracking?.PlayerLevelUp(2)),
        new("Join Clan", static () => Tracking?.JoinClan("1", level: 1)),
        new("Complete Tutorial", static () => Tracking?.TutorialComplete()),
        new("Conversion Indicator", static () => Tracking?.ConversionIndicator()),
    ];

    [ObservableValue] public bool toggleSandbox { get; set => Set(ref field, value); }

    private static TrackingService? Tracking => TrackingService.Instance;

    /// <summary>
    /// Without a service, both lines are still written, with nothing after their labels.
    /// </summary>
    private static void ShowState()
    {
        WriteState(Tracking?.State);
        Write($"Properties: {string.Join(",\n", Tracking?.Properties.Select(static property => $"{property.Key}={property.Value}") ?? [])}");
    }
}
