using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Contract;

namespace DODezade.Generated.GraphQL;

public partial class ReportParticipant
{
    private (Village? Village, RemovablePlayer? Player) sent;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        sent = (village, playerData);
        if (freeOasis is not null)
            playerData = new() { id = Player.GetNaturePlayer().id };
    }

    /// <summary>
    /// What was made up here for an oasis doesn't count, as no answer repeats it; nor do the units of the tribe, which are built anew
    /// with every answer. Else the report would count as changed for ever.
    /// </summary>
    public override bool EqualToDTO(ServerRecord? dtoValue, int queryType)
    {
        if (dtoValue is not ReportParticipantDTO answer)
            return false;
        var shown = (_village, _playerData, _playerTribe, answer.playerTribe);
        (_village, _playerData) = sent;
        if (_playerTribe?.id == answer.playerTribe?.id)
            (_playerTribe, answer.playerTribe) = (null, null);
        try
        {
            return base.EqualToDTO(answer, queryType);
        }
        finally
        {
            (_village, _playerData, _playerTribe, answer.playerTribe) = shown;
        }
    }

    /// <summary>Views show a side by its village, so an oasis gets one that bears its name.</summary>
    internal void ShowAs(ReportVillageInformation oasis)
    {
        var place = Village.Get(oasis.id);
        place.isFilled = true;
        place.mapId = oasis.mapId;
        // Others show it too, and may know it already.
        if (place.nameDecoded.Length == 0)
            place.nameDecoded = oasis.name ?? "";
        village = place;
    }
}
