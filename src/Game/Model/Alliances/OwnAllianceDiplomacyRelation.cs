/*
 * Works out which side of a diplomatic relation is the other alliance, and turns its type and
 * status into enums.
 */
namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceDiplomacyRelation
{
    /// <summary>The one that isn't ours. Between two others it is the one that made the offer.</summary>
    [ObservableValue] public Alliance? otherAlliance { get; set => Set(ref field, value); }

    [ObservableValue] public Type typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public Status statusEnum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var sender = from ?? throw new InvalidOperationException($"Relation {id} doesn't say which alliance offered it.");
        // If we are alliance 5 and made the offer, the other is the receiver. If we received it,
        // or have no alliance, it is the sender.
        otherAlliance = OwnPlayer.GetNoFetch().alliance?.id == sender.id ? to : sender;
        typeEnum = (Type)type;
        // An unknown status text keeps the previous value.
        statusEnum = status switch
        {
            "notAccepted" => Status.NotAccepted,
            "active" => Status.Active,
            "inDeletion" => Status.InDeletion,
            _ => statusEnum,
        };
    }
}
