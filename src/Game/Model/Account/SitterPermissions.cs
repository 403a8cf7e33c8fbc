/*
 * Creates the rights a new sitter starts with and flips single rights afterwards. The default
 * leaves spending gold and deleting messages and reports unset. Each toggle inverts what its flag
 * holds at that moment, so a second call undoes the first; a caller that wants a certain state
 * must read the flag before.
 */
namespace DODezade.Generated.GraphQL;

public partial class SitterPermissions
{
    /// <summary>What a new sitter may do: nothing that costs gold or cannot be undone.</summary>
    public static SitterPermissions DefaultSitterPermissions() => new()
    {
        sendRaids = true,
        sendReinforcements = true,
        sendResources = true,
        readAndSendMessages = true,
        contributeResources = true,
    };

    public void ToggleSendRaids() => sendRaids = !sendRaids;

    public void ToggleSendReinforcements() => sendReinforcements = !sendReinforcements;

    public void ToggleSendResources() => sendResources = !sendResources;

    public void ToggleBuyAndSpendGold() => buyAndSpendGold = !buyAndSpendGold;

    public void ToggleReadAndSendMessages() => readAndSendMessages = !readAndSendMessages;

    public void ToggleDeleteMessagesAndReports() => deleteMessagesAndReports = !deleteMessagesAndReports;

    public void ToggleContributeResources() => contributeResources = !contributeResources;
}
