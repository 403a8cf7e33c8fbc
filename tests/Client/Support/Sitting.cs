namespace Velmora.Tests.Client;

internal static class Sitting
{
    /// <summary>From now on the account is that of somebody else, who lets his sitter do nothing but this.</summary>
    public static void LookAfter(this HeadlessClient client, params string[] rights)
    {
        var granted = string.Join(',', rights.Select(static right => $"\"{right}\":true"));
        client.World.Faults.ChangeAnswers(answer => answer.Replace("\"isSitter\":false", "\"isSitter\":true", StringComparison.Ordinal)
            .Replace("\"accessRights\":null", $"\"accessRights\":{{{granted}}}", StringComparison.Ordinal), times: int.MaxValue, to: "");
        client.Wait(OwnPlayer.PromiseGet());
        Assert.True(OwnPlayer.Get().isSitter);
    }
}
