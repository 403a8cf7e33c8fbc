using DODezade.Utilities;
using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Pictures from the web: each is loaded once for all that wait for it, and then kept.</summary>
public static class AddressableExtensions
{
    private static readonly Dictionary<Uri, Promise<Picture>> Loads = [];

    static AddressableExtensions() => ProcessState.OnReset(Loads.Clear);

    /// <summary>Calls back at once when the picture is there already. Who asks after a failure tries anew.</summary>
    public static void GetAsset(this Uri address, Action<Picture> callback)
    {
        if (!Loads.TryGetValue(address, out var load) || load is { IsPending: false, Error: not null })
            Loads[address] = load = Load(address);
        load.Then(callback).Catch(exception => LogsHelper.LogError($"No response received: {exception.Message}", "")).Done();
    }

    private static Promise<Picture> Load(Uri address)
    {
        var load = new Promise<Picture>();
        new HttpRequest("GET", address).Send((request, answer) =>
        {
            if (answer is { IsSuccess: true } && Picture.FromBytes(answer.Body) is { } picture)
                load.Resolve(picture);
            else
                load.Reject(new InvalidOperationException(request.Failure ?? "This is no picture."));
        });
        return load;
    }
}
