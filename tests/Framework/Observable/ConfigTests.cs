/*
 * Checks which scheme Config puts before an address for the API and the socket.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

public sealed class ConfigTests : TestFrames
{
    /// <summary>
    /// Loopback hosts get the plain schemes unless useSSL is set; other hosts are encrypted even
    /// without it. The last two rows only begin like a local address: their real host ends in, or
    /// is, example.com.
    /// </summary>
    [Theory]
    [InlineData("w1.example.com", false, "https://w1.example.com/api/", "wss://")]
    [InlineData("w1.example.com:8080", true, "https://w1.example.com:8080/api/", "wss://")]
    [InlineData("127.0.0.1:5000", false, "http://127.0.0.1:5000/api/", "ws://")]
    [InlineData("localhost:5000", true, "https://localhost:5000/api/", "wss://")]
    [InlineData("127.0.0.1.example.com", false, "https://127.0.0.1.example.com/api/", "wss://")]
    [InlineData("localhost@example.com", false, "https://localhost@example.com/api/", "wss://")]
    public void Only_this_machine_is_spoken_to_in_the_clear(string address, bool useSSL, string api, string socketScheme)
    {
        var config = Config.Instance!;
        (config.baseUrl, config.useSSL) = (address, useSSL);
        Assert.Equal(api, Config.BackendApiUrl);
        Assert.StartsWith(socketScheme, Config.WebsocketUrl);
    }
}
