using System.Globalization;

namespace DODezade.Generated.GraphQL;

public partial class AllianceInvitation
{
    /// <summary>What the commands call it; 0 when it cannot be answered.</summary>
    [ObservableValue] public int id { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        id = int.TryParse(objectId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
