/*
 * Builds the test scene: the canvas gets its GameHelper with a configuration and enters the scene,
 * the texts are loaded, and last the view "plugin-screen" is made on it.
 */
using System.IO;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Testing;

/// <summary>The pages of the plug-in modules without the game.</summary>
public static class PluginsScreen
{
    public static void Build(Scene scene)
    {
        TextAssets.AddFolder(Path.Combine(Assets.Folder, "texts"));
        var canvas = new Node("canvas");
        canvas.Add<GameHelper>().frameworkConfig = new();
        canvas.Add<Canvas>();
        canvas.EnterScene(scene);
        KitScreens.LoadTexts();
        ViewLibrary.Make("plugin-screen", canvas);
    }
}
