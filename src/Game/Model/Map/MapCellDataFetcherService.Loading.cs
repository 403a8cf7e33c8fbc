using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;
using Velmora.Engine;
using Velmora.Game.Backend;

namespace DODezade.Map.Services;

// Each device downloads the map of a world once.
public sealed partial class MapCellDataFetcherService
{
    /// <summary>Some megabytes may take their time.</summary>
    private const double DownloadTimeout = 120;

    public void InitAfterLogin()
    {
        var key = $"staticMapBinary{StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}";
        if (!TakeKept(key))
            Download(key);
    }

    private bool TakeKept(string key)
    {
        var text = Velmora.Engine.Preferences.Plain.GetText(key);
        if (text.Length == 0)
            return false;
        try
        {
            DecodeStaticMapData(Convert.FromBase64String(text));
            return true;
        }
        catch (FormatException exception)
        {
            LogsHelper.LogException(exception);
            LogsHelper.Log($"[MAP] Could not decode map from cache: {key}, {text.Length} characters", "");
            return false;
        }
    }

    private void Download(string key)
    {
        var request = new HttpRequest("GET", new(Config.Join(Config.ServerUrl, "map.bin"))) { Timeout = DownloadTimeout };
        request.SetHeader("Content-Type", "application/json; charset=UTF-8");
        request.SetHeader("Cookie", SessionCookie.Header(StageServiceProvider.Get<IAuthorizationService>().CurrentCookie));
        request.Send((ended, answer) =>
        {
            if (IsDestroyed)
                return;
            if (answer is null)
                LogsHelper.LogWarning($"[MAP] The map did not come: {ended.Failure}", nameof(MapCellDataFetcherService));
            else
                Take(answer, key);
        });
    }

    /// <summary>Nothing in the file tells a map from a page that excuses its absence, so status and length must be right.</summary>
    private void Take(HttpAnswer answer, string key)
    {
        var size = BootstrapData.GetNoFetch().mapConfiguration;
        if (answer.Status is < 200 or > 299 || answer.Body.Length != (long)(size?.width ?? 0) * (size?.height ?? 0) * bytesPerCell || answer.Body.Length == 0)
        {
            LogsHelper.LogWarning($"[MAP] Could not decode map from request: status {answer.Status}, {answer.Body.Length} bytes", nameof(MapCellDataFetcherService));
            return;
        }

        Velmora.Engine.Preferences.Plain.SetText(key, Convert.ToBase64String(answer.Body));
        DecodeStaticMapData(answer.Body);
    }
}
