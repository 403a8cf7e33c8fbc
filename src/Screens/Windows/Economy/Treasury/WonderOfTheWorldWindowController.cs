using DODezade.Interfaces;
using DODezade.UIComponents.Windows;
using Velmora.Rules;
using Velmora.Screens.Windows;

namespace DODezade.Scripts.UIComponents.Windows.WoWWindow;

/// <summary>The wonder, to which its builder gives a name.</summary>
public class WonderOfTheWorldWindowController : BuildingDetailWindowController
{
    private const float HighestLevel = 100;
    private const int MaxStringLength = Limits.WonderName;

    private string? knownName;
    private int? knownVillage;

    [ObservableValue] public string? wowName { get; set { if (Set(ref field, value)) CompareNames(); } }

    /// <summary>Why there is nothing to save: the key of a text, or nothing.</summary>
    [ObservableValue] public string nameObstacle { get; private set => Set(ref field, value); } = "wonder_nameFirst";

    /// <summary>How much of it stands.</summary>
    [ObservableValue] public float wonderShare { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise SaveNameChange()
    {
        if (string.IsNullOrEmpty(wowName) || currentVillage is null)
            return;
        if (wowName.Length > MaxStringLength)
        {
            Toasts.Show(Translate.DoTranslate("maximumTextLengthError", new Dictionary<string, string?> { ["CONTEXT"] = Translate.DoTranslate("wonderOfTheWorld_name"), ["AMOUNT"] = "25" }), ToastMessageType.Error);
            return;
        }

        await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeWoWName(new(currentVillage.id, wowName));
        OwnVillage.Get(forceRefresh: true, currentVillage.id);
        Toasts.Success("changesSaved");
    }

    // What the player types stays, whatever the server answers meanwhile.
    protected override void UpdateBuildingData(OwnVillage village)
    {
        wonderShare = (building?.level ?? 0) / HighestLevel;
        CompareNames();
        if (knownVillage == village.id && wowName != knownName)
            return;
        (knownVillage, knownName) = (village.id, village.wow?.nameDecoded);
        wowName = knownName;
    }

    /// <summary>A name that was typed and never saved is nobody's.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        knownVillage = null;
    }

    private void CompareNames() =>
        nameObstacle = string.IsNullOrEmpty(wowName) ? "wonder_nameFirst" : wowName == currentVillage?.wow?.nameDecoded ? "wonder_nameStands" : "";

    [WindowSample(DetailWindows.WonderOfTheWorld)]
    private static void ShowSample() => BuildingWindowSamples.Open(Building.TypeId.WonderOfTheWorld);
}
