using RestAPI.Client;

namespace Velmora.Game.Backend.Rest;

/// <summary>Commands that must not happen twice: the first call brings a number that the second one, with the same body, gives back.</summary>
public static class TwoStepCommand
{
    public static async Promise<ApiResponse<TAnswer>> Send<TToken, TAnswer>(
        Promise<ApiResponse<TToken>> token, Func<string, Promise<ApiResponse<TAnswer>>> confirm)
    {
        var answer = await token;

        // Without a number the second call refuses by itself, and says what is missing.
        return await confirm(answer.Headers.TryGetValue("x-nonce", out var nonces) ? nonces[0] : null!);
    }
}
