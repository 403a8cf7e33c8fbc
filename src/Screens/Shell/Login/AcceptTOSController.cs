/*
 * Turns the player's yes or no to the terms into one callback: both buttons go through Answer,
 * which closes the window before it tells the result to whoever opened it.
 */
namespace DODezade;

/// <summary>Asks the player to accept the terms.</summary>
public sealed class AcceptTOSController : FirstQuestionController
{
    public Action<bool>? resultCallback { get; set; }

    [UICallable]
    public void ShowPrivacy() => Opener.ShowWebViewPage(WebPages.Privacy);

    [UICallable]
    public void ShowTOS() => Opener.ShowWebViewPage(WebPages.Terms);

    [UICallable]
    public void Accept() => Answer(isAccepted: true);

    [UICallable]
    public void Decline() => Answer(isAccepted: false);

    private void Answer(bool isAccepted)
    {
        Hide();
        resultCallback?.Invoke(isAccepted);
    }
}
