using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Tells what has become of a world on this device that could not go on as it was left, and where its file is.</summary>
public sealed class KeptWorldNotice : ViewModel
{
    /// <summary>What happened: Damaged, DamagedAndRestored, Held, Ended or Won.</summary>
    [ObservableValue] public string why { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string folder { get; private set => Set(ref field, value); } = "";

    public static void Show(string why, string folder)
    {
        // Worlds open beside the first picture, when nobody can read yet.
        if (StageServiceProvider.Instance is null)
        {
            Later.NextFrame(() => Show(why, folder));
            return;
        }

        var canvas = new Node("Kept world");
        var notice = ViewLibrary.Make("kept-world-notice", canvas).GetInChildren<KeptWorldNotice>(includeInactive: true).First();
        (notice.why, notice.folder) = (why, folder);
        canvas.EnterScene(Scenes.Lasting);
    }

    [UICallable]
    public void Close() => Node.Root.Destroy();
}
