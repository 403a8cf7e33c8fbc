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

    /// <summary>What was made up here for an oasis doesn't count: no answer repeats it, and the report would count as changed for ever.</summary>
    public override bool EqualToDTO(ServerRecord? dtoValue, int queryType)
    {
        var shown = (_village, _playerData);
        (_village, _playerData) = sent;
        try
        {
            return base.EqualToDTO(dtoValue, queryType);
        }
        finally
        {
            (_village, _playerData) = shown;
        }
    }

    /// <summary>Views show a side by its village, so an oasis gets one that bears its name.</summary>
    internal void ShowAs(ReportVillageInformation oasis)
    {
        var place = Village.Get(oasis.id);
        place.isFilled = true;
        place.mapId = oasis.mapId;
        place.nameDecoded = oasis.name ?? "";
        village = place;
    }
}
