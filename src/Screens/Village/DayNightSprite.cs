using System.Numerics;
using DODezade.VillageView;
using RADadedudev.PointerExtension;
using SkiaSharp;

namespace Velmora.Screens.VillageViews;

/// <summary>One thing of the village in its two pictures, by day and at night. What is never seen at night is never drawn for it.</summary>
public sealed class DayNightSprite : Component
{
    private const string Night = "-night";

    private Sprite day = null!;
    private Sprite night = null!;
    private DayNightController light = null!;

    /// <summary>Nothing lies below solid ground that could shine through while it fades.</summary>
    public bool IsGround { get; private set; }

    /// <summary>It stays visible at night.</summary>
    public bool IsFreeSpot
    {
        get;
        set
        {
            field = value;
            ShowLight();
        }
    }

    public string Source
    {
        get;
        set
        {
            field = value;
            ShowLight();
        }
    } = "";

    public int Order
    {
        set => day.Order = night.Order = value;
    }

    public Vector2 Pivot
    {
        set => day.Pivot = night.Pivot = value;
    }

    /// <summary>The name of the picture in which a thing of the village is seen now.</summary>
    public static string AtThisHour(string name) => DayNightController.IsNight(Clock.Now.Hour) ? name + Night : name;

    public static DayNightSprite Make(Node parent, string name, int order, DayNightController light, bool isGround = false)
    {
        var made = new Node(name, parent).Add<DayNightSprite>();
        made.night = new Node("night", made.Node).Add<Sprite>();
        made.day = new Node("day", made.Node).Add<Sprite>();
        (made.Order, made.light, made.IsGround) = (order, light, isGround);
        light.ObservePropertyByName(nameof(DayNightController.freeSpotColor), made.ShowLight);
        return made;
    }

    /// <summary>Whoever points at what is seen of it means this node.</summary>
    public void PointTo(Node target)
    {
        foreach (var picture in (ReadOnlySpan<Sprite>)[day, night])
        {
            picture.Node.Add<PictureArea>();
            picture.Node.Add<OtherPointerTarget>().realTarget = target;
        }
    }

    protected override void OnDestroyed() => light.StopObserving(nameof(DayNightController.freeSpotColor), ShowLight);

    private void ShowLight()
    {
        var isNight = light.nightColor.Alpha > 0;
        (day.Source, night.Source) = (Source, isNight && Source.Length > 0 ? Source + Night : "");
        day.Color = IsFreeSpot ? light.freeSpotColor : light.dayColor;
        night.Color = IsGround && isNight ? SKColors.White : light.nightColor;
    }
}
