namespace Velmora.Pictures;

/// <summary>Asks for a picture of so many pixels across.</summary>
internal sealed record Order(string Name, Recipe Recipe, int Width)
{
    private string? key;

    /// <summary>By which the finished picture is kept.</summary>
    public string Key => key ??= Fingerprint.Of(Recipe);

    /// <summary>Takes the picture and its width, on the main thread. Before it a smaller one may come that was there already.</summary>
    public required Action<int, SKImage> Done { get; init; }

    /// <summary>Called on the main thread when nothing is there yet and it must be drawn, which takes its time.</summary>
    public required Action Delayed { get; init; }
}
