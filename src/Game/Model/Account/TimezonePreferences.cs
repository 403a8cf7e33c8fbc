using Velmora.Game.Model.Account;

namespace DODezade.Generated.GraphQL;

public partial class TimezonePreferences
{
    [ObservableValue] public int timezoneUtcOffsetSeconds { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (UtcOffset.Seconds(timezone) is not { } seconds)
            return;

        timezoneUtcOffsetSeconds = seconds;
        // Texts turn server times into the device's own; this brings them to the account's.
        Config.TextFilterTimeOffsetSeconds = seconds - (int)Clock.Now.Offset.TotalSeconds;
    }
}
