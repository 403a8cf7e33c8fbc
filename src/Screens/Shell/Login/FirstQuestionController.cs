using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>Covers the login, with its language button, before anybody could reach it: so it offers the next language itself.</summary>
public abstract class FirstQuestionController : DetailWindowController
{
    /// <summary>Its code; nothing where the player is past the login.</summary>
    [ObservableValue] public string language { get; private set => Set(ref field, value); } = "";

    private static LoginFlowController? Login => ViewModel.GetInstanceOf<LoginFlowController>();

    [UICallable]
    public void SwitchLanguage()
    {
        Login?.SwitchLanguage();
        language = Login?.language ?? "";
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        language = Login is null ? "" : StageServiceProvider.Get<ILanguageService>().GetCurrentLanguage();
    }
}
