using DODezade.Generated.GraphQL;
using DODezade.Services;
using Velmora.Game.Backend;

namespace DODezade.Map.Services;

// Each device downloads the map of a world once.
public sealed partial class MapCellDataFetcherService
{
    /// <summary>Some megabytes may take their time.</summary>
    private const double DownloadTimeout = 120;

    /// <summary>A damaged cell here and there is left out of the map; a file with more of them than one in so many is something else.</summary>
    private const int CellsToOneDamaged = 100;

    public MapFileState State { get; private set; }

    public void InitAfterLogin()
    {
        if (State == MapFileState.Coming)
            return;
        var key = $"staticMapBinary{StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}";
        if (!TakeKept(key))
            Download(key).Done();
    }

    private bool TakeKept(string key)
    {
        var text = Preferences.Plain.GetText(key);
        if (text.Length == 0)
            return false;
        try
        {
            var bytes = Convert.FromBase64String(text);
            if (IsMapOfWorld(bytes))
            {
                Install(bytes);
                return true;
            }
        }
        catch (FormatException exception)
        {
            LogsHelper.LogException(exception);
        }

        LogsHelper.Log($"[MAP] Could not decode map from cache: {key}, {text.Length} characters", "");
        return false;
    }

    private async Promise Download(string key)
    {
        State = MapFileState.Coming;
        var answer = await Ask();
        if (IsDestroyed)
            return;
        if (answer is { Status: >= 200 and <= 299 } && (IsMapOfWorld(answer.Body) || (IsMap(answer.Body) && await HasWorldChanged(answer.Body))))
        {
            Preferences.Plain.SetText(key, Convert.ToBase64String(answer.Body));
            Install(answer.Body);
            return;
        }

        State = staticMapBytes.Length > 0 ? MapFileState.Installed : MapFileState.Failed;
        if (answer is not null)
            LogsHelper.LogWarning($"[MAP] Could not decode map from request: status {answer.Status}, {answer.Body.Length} bytes", nameof(MapCellDataFetcherService));
    }

    private static Promise<HttpAnswer?> Ask()
    {
        var promise = new Promise<HttpAnswer?>();
        var request = new HttpRequest("GET", new(Config.Join(Config.ServerUrl, "map.bin"))) { Timeout = DownloadTimeout };
        request.SetHeader("Content-Type", "application/json; charset=UTF-8");
        request.SetHeader("Cookie", SessionCookie.Header(StageServiceProvider.Get<IAuthorizationService>().CurrentCookie));
        request.Send((ended, answer) =>
        {
            if (answer is null)
                LogsHelper.LogWarning($"[MAP] The map did not come: {ended.Failure}", nameof(MapCellDataFetcherService));
            promise.Resolve(answer);
        });
        return promise;
    }

    /// <summary>The device remembers the rules of a world, its size among them; so they may be older than its map.</summary>
    private static async Promise<bool> HasWorldChanged(byte[] bytes)
    {
        await BootstrapData.PromiseGet(forceFetch: true);
        return IsMapOfWorld(bytes);
    }

    private static bool IsMapOfWorld(byte[] bytes) =>
        BootstrapData.GetNoFetch().mapConfiguration is { } size && bytes.Length == (long)size.width * size.height * bytesPerCell && IsMap(bytes);

    /// <summary>Nothing in the file itself tells a map from a page that excuses its absence.</summary>
    private static bool IsMap(byte[] bytes)
    {
        var damaged = 0;
        for (var index = 0; index + bytesPerCell <= bytes.Length; index += bytesPerCell)
        {
            if (!IsReadable(bytes.AsSpan(index, bytesPerCell)))
                damaged++;
        }

        return bytes.Length > 0 && bytes.Length % bytesPerCell == 0 && damaged <= bytes.Length / bytesPerCell / CellsToOneDamaged;
    }

    private void Install(byte[] bytes)
    {
        State = MapFileState.Installed;
        DecodeStaticMapData(bytes);
    }
}
