using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Framework;

namespace DODezade.UIComponents;

/// <summary>A medal for life: its picture comes from the web, once for each medal.</summary>
public sealed class RevaziMedalController : InjectableViewModel
{
    private static readonly Dictionary<int, Picture> CachedMedalImages = [];

    private int shownId;

    static RevaziMedalController() => ProcessState.OnReset(CachedMedalImages.Clear);

    [Stored] public Image? image { get; set; }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MedalLifetime? medal
    {
        get;
        set
        {
            if (!Set(ref field, value) || value is null)
                return;
            Show(value.imgUrl, value.id);
        }
    }

    /// <summary>The same where medals are chosen.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MedalsPicker.MedalData? injectableMedal
    {
        get;
        set
        {
            if (Set(ref field, value) && value is not null)
                Show(value.imgUrl, value.id);
        }
    }

    public void Setup(MedalLifetime medalLifetime) => medal = medalLifetime;

    private void Show(string? address, int id)
    {
        shownId = id;
        if (CachedMedalImages.TryGetValue(id, out var known))
            image?.Picture = known;
        else if (Uri.TryCreate(address, UriKind.Absolute, out var url) && url.Scheme is "http" or "https")
            new HttpRequest("GET", url).Send((request, answer) => Take(request, answer, id));
    }

    private void Take(HttpRequest request, HttpAnswer? answer, int id)
    {
        if (answer is null)
        {
            LogsHelper.LogError($"No response received: {request.Failure ?? "No Exception"}", "");
            return;
        }

        if (!answer.IsSuccess || Picture.FromBytes(answer.Body) is not { } picture)
            return;
        CachedMedalImages[id] = picture;
        // Meanwhile the place may have been given to another medal.
        if (shownId == id && !IsDestroyed)
            image?.Picture = picture;
    }
}
