/*
 * Offers the numeric type of a troop event as an enum value, renewed with each answer from the
 * server.
 */
namespace DODezade.Generated.GraphQL;

public partial class TroopEvent
{
    [ObservableValue] public TypeEnum typeEnum { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (TypeEnum)type;
    }
}
