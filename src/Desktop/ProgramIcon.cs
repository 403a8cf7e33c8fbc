using System.Buffers.Binary;
using System.IO;
using System.Text;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Pictures;
using Velmora.Screens.Kit;

namespace Velmora.Desktop;

/// <summary>The program's sign in title bars, task bars and folders: the seal over its login. <c>Velmora.ico</c> and, for Macs, <c>Velmora.icns</c> were drawn here.</summary>
internal static class ProgramIcon
{
    private const float Seal = 76;

    /// <summary>With the lip below the seal.</summary>
    private const float Room = 80;

    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, 256];

    /// <summary>By the names that Macs have for them.</summary>
    private static readonly (string Name, int Size)[] MacSizes = [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic08", 256), ("ic09", 512)];

    public static int Draw(string path)
    {
        if (Path.GetExtension(path) == ".icns")
            return DrawForMacs(path);
        var pictures = Sizes.Select(Draw).ToList();
        using var file = new BinaryWriter(File.Create(path));
        // Kind and number of the pictures, then where each of them is.
        foreach (var number in new[] { 0, 1, Sizes.Length })
            file.Write((short)number);
        var place = 6 + 16 * Sizes.Length;
        foreach (var (size, picture) in Sizes.Zip(pictures))
        {
            // 256 doesn't fit, and is written as 0.
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            file.Write(picture.Length);
            file.Write(place);
            place += picture.Length;
        }

        pictures.ForEach(file.Write);
        return 0;
    }

    /// <summary>Each part begins with its name and its length, the whole as well.</summary>
    private static int DrawForMacs(string path)
    {
        var parts = MacSizes.SelectMany(static part => Part(part.Name, Draw(part.Size))).ToArray();
        File.WriteAllBytes(path, Part("icns", parts));
        return 0;

        static byte[] Part(string name, byte[] content)
        {
            var length = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, 8 + content.Length);
            return [.. Encoding.ASCII.GetBytes(name), .. length, .. content];
        }
    }

    private static byte[] Draw(int size)
    {
        using var program = new Headless(scale: size / Room);
        GamePictures.Install();
        Screen.Background = SKColors.Transparent;
        Scenes.Register("icon", static scene =>
        {
            var root = new Node("icon");
            root.Add<Canvas>();
            var seal = new Node("seal", root).Add<Seal>();
            (seal.Size, seal.Symbol) = (Seal, "village");
            root.EnterScene(scene);
        });
        Scenes.Load("icon").Done();
        program.Run(seconds: 0.1);
        using var picture = program.Picture();
        using var icon = picture.Subset(SKRectI.Create((picture.Width - size) / 2, (picture.Height - size) / 2, size, size));
        using var data = icon.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
