/*
 * Holds the alliance picked for the union and sends the offer when confirmed. Setup has to run
 * before Confirm, which the diplomacy tab also calls by itself when there is no union yet.
 */
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Proposes another alliance for the union.</summary>
public sealed class AllianceUnionAddPopup : DetailWindowController
{
    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public Alliance? selectedAlliance { get; private set => Set(ref field, value); }

    public void Setup(Alliance allianceToAdd) => (alliance, selectedAlliance) = (OwnAlliance.Get(OwnPlayer.Get().alliance!.id), allianceToAdd);

    [UICallable]
    public Promise Confirm()
    {
        var (api, id) = (DiplomacySteps.Api, selectedAlliance!.id);
        Hide();
        // The offer takes two calls: the nonce that the prepare call yields goes into the confirm
        // call, with the same alliance id. The toast and the refresh follow when both are through.
        return DiplomacySteps.Take(TwoStepCommand.Send(api.OfferConfederacyPrepare(new(id)), nonce => api.OfferConfederacyConfirm(nonce, new(id))), "alliance_diplomacy_sent");
    }

    [WindowSample(DetailWindows.AllianceUnionAddPopup)]
    private static void ShowSample() =>
        Alliance.PromiseCollectionGetByFindAlliances("A", Alliance.Query.StubWithBanner).Then(found => Opener.ShowPopup<AllianceUnionAddPopup>(
            DetailWindows.AllianceUnionAddPopup, popup => popup.Setup(found.First(static other => other!.id != OwnPlayer.Get().alliance!.id)!))).Done();
}
