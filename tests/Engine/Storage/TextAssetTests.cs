/*
 * Checks that TextAssets finds texts by file name without extension, in an added folder or among
 * those added by hand. The registry is static, so Dispose clears it before the temporary folder is
 * deleted.
 */
using System.IO;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Storage;

public sealed class TextAssetTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmora").FullName;

    public void Dispose()
    {
        TextAssets.Clear();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Texts_are_found_by_name_and_never_outside_their_folder()
    {
        var texts = Directory.CreateDirectory(Path.Combine(folder, "texts")).FullName;
        File.WriteAllText(Path.Combine(texts, "language.en-US.txt"), "a;A");
        File.WriteAllText(Path.Combine(texts, "Settings_global.json"), "{}");
        File.WriteAllText(Path.Combine(folder, "secret.txt"), "secret");
        TextAssets.AddFolder(texts);
        TextAssets.Add("given", "by hand");

        Assert.Equal("a;A", TextAssets.Find("language.en-US"));
        Assert.Equal("{}", TextAssets.Find("Settings_global"));
        Assert.Equal("by hand", TextAssets.Find("given"));
        // secret.txt does exist one level above, so the last two names, one relative and one
        // absolute, would find it if they were simply joined to the folder.
        foreach (var name in new[] { "language.xx", "", "../secret", Path.Combine(folder, "secret") })
            Assert.Null(TextAssets.Find(name));
    }
}
