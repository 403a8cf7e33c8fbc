using DODezade.Services;
using RestAPI.Client;

namespace Velmora.Game.Backend.Rest;

/// <summary>Commands that must not happen twice: the first call brings a number that the second one, with the same body, gives back.</summary>
public static class TwoStepCommand
{
    public static Promise<ApiResponse<TAnswer>> Send<TToken, TAnswer>(
        Promise<ApiResponse<TToken>> token, Func<string, Promise<ApiResponse<TAnswer>>> confirm) =>
        // Without a number the second call refuses by itself, and says what is missing.
        StageServiceProvider.Get<IRestApiService>().VillageOrders.Finish(
            token, answer => confirm(answer.Headers.TryGetValue("x-nonce", out var nonces) ? nonces[0] : null!));
}
