using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents;

/// <summary>A medal for life: its picture comes from the web, once for each medal.</summary>
public sealed class RevaziMedalController : InjectableViewModel
{
    private int shownId;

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
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https"))
            return;
        url.GetAsset(picture =>
        {
            // Meanwhile the place may have been given to another medal.
            if (shownId == id && !IsDestroyed)
                image?.Picture = picture;
        });
    }
}
