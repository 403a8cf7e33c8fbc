/*
 * Checks services of the client that stand on their own: the camera, the switching of views,
 * object pools, encryption, the cookie header and the language texts. Tests for the camera and the
 * views start a whole HeadlessClient or HeadlessGame, and those for pools and languages only an
 * empty Headless program with the nodes they need. The rest call static methods directly. Services
 * are fetched from StageServiceProvider, so the client or game has to be started before they are
 * asked for.
 */
using System.Drawing;
using System.Security.Cryptography;
using DODezade.CameraManagement;
using DODezade.Utilities;

namespace Velmora.Tests.Client.Session;

public sealed class ServiceTests
{
    /// <summary>
    /// A width and height of 0 mean no borders: 12 is lowered to the maximum of 10, 1 is raised to
    /// the minimum of 3, and the camera stays at 50. In an area of 20 by 30, a wanted 25 ends at
    /// 15, half the height, while 5 is kept and the camera comes down from 50 to 25, so that its
    /// upper edge meets 30.
    /// </summary>
    [Theory]
    [InlineData(12, 0, 0, 10, 50)]
    [InlineData(1, 0, 0, 3, 50)]
    [InlineData(25, 20, 30, 15, 10)]
    [InlineData(5, 20, 30, 5, 25)]
    public void The_camera_keeps_to_the_borders(float wanted, float width, float height, float size, float top)
    {
        using var client = new HeadlessClient();
        var cameras = StageServiceProvider.Get<ICameraService>();
        // The view of a narrow window: half as wide as it is high.
        ((CameraService)cameras).maxAspectRatio = 0.5f;
        StageServiceProvider.Get<ISceneService>().SetCurrentScreenConfiguration(
            new PlainScreenConfiguration(default, new RectangleF(0, 0, width, height), 0, 0, minimumOrtho: 3, maximumOrtho: width > 0 ? 100 : 10));
        var camera = cameras.CurrentCamera!;
        camera.Node.WorldPosition = new(10, 50, -3);

        cameras.SafeSetNewOrthoSize(wanted);
        Assert.Equal((size, top, -3f), (camera.Size, camera.Node.WorldPosition.Y, camera.Node.WorldPosition.Z));
    }

    [Fact]
    public void Only_one_view_is_seen_and_the_clouds_lead_from_one_to_the_other()
    {
        using var client = new HeadlessClient();
        var scenes = StageServiceProvider.Get<ISceneService>();
        var seen = new List<string>();
        // One that fails takes the news from nobody.
        scenes.ViewChanged += static _ => throw new InvalidOperationException("The listener fails.");
        scenes.ViewChanged += seen.Add;

        // The village is already in view, so there is nothing to switch and the answer is false.
        Assert.False(scenes.SwitchToVillageView());
        Assert.True(scenes.SwitchToResourcesView());
        client.Run(seconds: 0.5);
        // The clouds are still closing after half a second. A second request is turned down
        // meanwhile, and the status names the old view until they have covered it.
        Assert.False(scenes.SwitchToResourcesView());
        Assert.Equal(SceneStatus.VillageView, scenes.CurrentSceneStatus);
        client.Run(seconds: 2);

        Assert.Equal(["ResourcesView"], seen);
        // Exactly one view may be active, or two would be drawn over each other.
        Assert.Equal(["ResourcesView"], scenes.LoadedViewParentObjects.Where(view => view.Value.Active).Select(view => view.Key));

        // A scene that comes later is shown as soon as it is there.
        Assert.True(scenes.SwitchToMapView(0, 0));
        // The switch was accepted, but the status changes only when the map has been loaded, so
        // callers must not take true for being there.
        Assert.Equal(SceneStatus.ResourcesView, scenes.CurrentSceneStatus);
        client.Run(seconds: 0.1);
        Assert.Equal(SceneStatus.MapView, scenes.CurrentSceneStatus);
        Assert.Equal("map", scenes.LoadedViewParentObjects["Map"].Children[0].Name);
    }

    [Fact]
    public void A_second_call_does_not_stop_the_main_scene_from_loading()
    {
        using var game = new HeadlessGame();
        game.Begin();
        game.Run(seconds: 1);
        var (scenes, loaded) = (StageServiceProvider.Get<ISceneService>(), 0);
        scenes.LoadMainScene(() => loaded++);
        scenes.LoadMainScene(() => loaded++);
        game.Run(seconds: 0.5);
        scenes.LoadMainScene(() => loaded++);
        // Three calls, the last of them half a second later, lead to one callback. A caller can't
        // rely on its own being called.
        Assert.Equal((1, SceneStatus.VillageView), (loaded, scenes.CurrentSceneStatus));
        Assert.True(scenes.SwitchToResourcesView());
    }

    [Fact]
    public void A_pool_makes_more_when_it_is_empty_and_takes_the_last_one_first()
    {
        using var program = new Headless();
        var home = new Node("home");
        home.EnterScene(Scenes.Lasting);
        var pools = home.Add<PoolingService>();
        Assert.Contains("doesn't exist", Assert.Throws<InvalidOperationException>(pools.GetObject<Label>).Message, StringComparison.Ordinal);

        pools.CreatePool(startingPoolSize: 1, newPoolBatchSize: 5, home, new Node("label").Add<Label>());
        var first = pools.GetObject<Label>();
        var second = pools.GetObject<Label>();
        // The first label empties the pool of 1. The second call adds a batch of 5 and takes one
        // of them, which leaves 4.
        Assert.Equal(4, pools.GetCurrentPoolSize<Label>());
        // A pooled object is handed out inactive, so whoever takes it has to switch it on.
        Assert.False(second.Node.Active);

        // The order matters: first is put in last, so it must come out next.
        pools.AddRangeToPool([second, first]);
        Assert.Same(first, pools.GetObject<Label>());
    }

    [Fact]
    public void A_password_is_read_with_its_own_key_only()
    {
        var stored = StringCipher.Encrypt("pässword", "key");
        // The same text and key give a different result each time, so stored passwords can't be
        // compared in their encrypted form.
        Assert.NotEqual(stored, StringCipher.Encrypt("pässword", "key"));
        Assert.Equal("pässword", StringCipher.Decrypt(stored, "key"));
        Assert.ThrowsAny<CryptographicException>(() => StringCipher.Decrypt(stored, "other"));
        // Text that can't be an encrypted password fails with the same kind of exception as a
        // wrong key, so callers need to catch only one.
        Assert.ThrowsAny<CryptographicException>(() => StringCipher.Decrypt("", "key"));
    }

    /// <summary>
    /// The name is matched in any case and without the blanks around it, the last of two cookies
    /// wins, the value ends at a further '=', and a missing cookie gives null.
    /// </summary>
    [Theory]
    [InlineData("JWT=abc; Path=/; HttpOnly", "abc")]
    [InlineData("a=b; jwt = abc ", "abc")]
    [InlineData("JWT=one; JWT=two", "two")]
    [InlineData("JWT=ab=cd", "ab")]
    [InlineData("other=abc", null)]
    public void The_cookie_is_found_in_its_header(string header, string? cookie) => Assert.Equal(cookie, AuthorizationService.ExtractCookie(header));

    [Fact]
    public void A_language_is_read_file_by_file_and_a_broken_line_costs_only_itself()
    {
        using var program = new Headless();
        TextAssets.Add("language.de-DE", "a;eins;zwei\nno text\r\ngenericError;Spiel\nb;zwei\\nZeilen");
        // Both files have the key "a", and the mobile text "drei" replaces "eins". Its name is
        // written with an underscore, the other with a hyphen.
        TextAssets.Add("language.mobile.de_DE", "a;drei");
        Preferences.Plain.SetText("lang", "de-DE");
        // The texts and the chosen language are set before the service enters the scene, so that
        // it finds them when it starts.
        new Node("language").Add<LanguageService>().Node.EnterScene(Scenes.Lasting);
        program.Run(seconds: 0.1);

        Assert.Equal(("drei", "Unexpected error", $"zwei{Environment.NewLine}Zeilen"), (LanguageService.Txt["a"], LanguageService.Txt["genericError"], LanguageService.Txt["b"]));
        // The line without a semicolon is reported once, and the lines after it are still read.
        Assert.Contains("no text", Assert.Single(program.Errors).Text, StringComparison.Ordinal);
    }
}
