namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceDiplomacy
{
    /// <summary>Pacts of non-aggression, also those that are about to end: there may only be so many.</summary>
    [ObservableValue] public int existingNapAmount { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (existingRelations is { } relations)
            existingNapAmount = relations.Count(relation => relation.typeEnum == OwnAllianceDiplomacyRelation.Type.NAP);
    }
}
