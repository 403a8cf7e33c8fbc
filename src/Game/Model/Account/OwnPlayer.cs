using DODezade.Enums;
using DODezade.Interfaces;

namespace DODezade.Generated.GraphQL;

public partial class OwnPlayer : IBackendUpdateable
{
    /// <summary>The village on the screen. It stays when the server is sent to another one from elsewhere: <see cref="IVillageChangeService"/> sees to both.</summary>
    [ObservableValue] public int currentVillageId { get; set => Set(ref field, value); }

    [ObservableValue] public TribeId tribeIdEnum { get; set => Set(ref field, value); }

    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>As of the last answer: nobody watches the clock for it.</summary>
    [ObservableValue] public bool noobProtectionActive { get; set => Set(ref field, value); }

    /// <summary>What whoever is logged in may do; a sitter may not do everything.</summary>
    [ObservableValue] public PermissionMask permissions { get; set => Set(ref field, value); }

    [ObservableValue] public bool canWriteMessage { get; set => Set(ref field, value); }

    [ObservableValue] public bool canUnlockGoldFeature { get; set => Set(ref field, value); }

    [ObservableValue] public bool canUnlockPlusFeature { get; set => Set(ref field, value); }

    private bool isBannedFromMessages => messagesBan?.isActive == true;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (currentVillageId == 0)
            currentVillageId = villageIdAtServer;
        UpdatePermissions();
        tribeIdEnum = (TribeId)tribeId;
        nameDecoded = name.DecodeBrowserName();
        noobProtectionActive = noobProtection > GameHelper.GetTimestamp();
        if (alliance is { } own)
            OwnAlliance.Get(own.id);
    }

    public void UpdatePermissions()
    {
        permissions = GetPermissions();
        canWriteMessage = Allows(PermissionMask.ReadWriteMessages) && (alliance is not null || !isBannedFromMessages);
        canUnlockGoldFeature = Allows(PermissionMask.BuySpendGold) || goldFeatures?.goldClub == true;
        canUnlockPlusFeature = Allows(PermissionMask.BuySpendGold) || goldFeatures?.velmoraPlus?.isActive == true;
    }

    /// <summary>Whether troops may go to a village; who may only reinforce has no business with nature and natives.</summary>
    public bool IsValidTargetToSendTroops(TargetRelation relationToTarget, Village? village)
    {
        if (relationToTarget == TargetRelation.Own || Allows(PermissionMask.SendRaids))
            return true;

        return Allows(PermissionMask.SendReinforcement) && (TribeId?)village?.tribeId is not (TribeId.Nature or TribeId.Natives);
    }

    public TargetRelation GetRelationToPlayer(Player? otherPlayer)
    {
        if (otherPlayer is null)
            return TargetRelation.Neutral;
        if (otherPlayer.id == id)
            return TargetRelation.Own;
        if (alliance is not { } own || otherPlayer.alliance is not { } other)
            return TargetRelation.Neutral;
        if (own.id == other.id)
            return TargetRelation.OwnAlliance;
        return own.allianceDiplomacy?.unionMembers?.Exists(member => member?.id == other.id) == true ? TargetRelation.Friendly : TargetRelation.Neutral;
    }

    /// <summary>Their alliances have promised not to attack each other.</summary>
    public bool HasTruceWith(Player other) => GetPactWith(other) is OwnAllianceDiplomacyRelation.Type.NAP or OwnAllianceDiplomacyRelation.Type.Confederacy;

    /// <summary>What their alliances have agreed on, or declared; 0 for nothing.</summary>
    public OwnAllianceDiplomacyRelation.Type GetPactWith(Player? other) => other?.alliance is { } theirs
        ? alliance?.allianceDiplomacy?.existingRelations?.Find(relation => relation.otherAlliance?.id == theirs.id
            && relation.statusEnum is OwnAllianceDiplomacyRelation.Status.Active or OwnAllianceDiplomacyRelation.Status.InDeletion)?.typeEnum ?? 0
        : 0;

    /// <summary>Whoever is banned from messages may still write to the player's alliance.</summary>
    public bool MayWriteMessage(Player receiver) =>
        !isBannedFromMessages ||
        (alliance is { } own && own.id == receiver.alliance?.id && Allows(PermissionMask.ReadWriteMessages));

    private bool Allows(PermissionMask right) => (permissions & right) != 0;

    private PermissionMask GetPermissions()
    {
        var mask = PermissionMask.None;
        Grant(PermissionMask.SendRaids, accessRights?.sendRaids);
        Grant(PermissionMask.SendReinforcement, accessRights?.sendReinforcement);
        Grant(PermissionMask.SendResources, accessRights?.sendResources);
        Grant(PermissionMask.BuySpendGold, accessRights?.buySpendGold);
        Grant(PermissionMask.ReadWriteMessages, accessRights?.readWriteMessages);
        Grant(PermissionMask.DeleteReportsMessages, accessRights?.deleteReportsMessages);
        Grant(PermissionMask.DonateResources, accessRights?.donateResources);
        return mask;

        void Grant(PermissionMask right, bool? isGranted)
        {
            if (!isSitter || isGranted == true)
                mask |= right;
        }
    }
}
