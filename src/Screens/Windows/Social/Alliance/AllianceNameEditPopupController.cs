/*
 * Fills the fields with the present name and tag when opened, and sends both when saved.
 * SaveChanges needs an alliance, then fetches it again so that the new name shows.
 */
namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Gives the player's alliance another name and tag.</summary>
public sealed class AllianceNameEditPopupController : AllianceNameEditBaseController
{
    [UICallable]
    public async Promise SaveChanges()
    {
        var begun = Begun;
        var alliance = OwnAlliance.Get(OwnPlayer.Get().alliance!.id);
        await StageServiceProvider.Get<IRestApiService>().AllianceApi.AllianceUpdateAlliance(alliance.id, new(tag: allianceTag, name: allianceName));
        alliance.Update((int)OwnAlliance.Query.All);
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (OwnPlayer.Get().alliance is not { } own)
            return;
        var alliance = OwnAlliance.Get(own.id);
        (allianceName, allianceTag) = (alliance.nameDecoded, alliance.tagDecoded);
        // Comes after the name and tag are filled in: those the alliance bears already count as
        // valid.
        nameAndTagAreValid = true;
    }
}
