using DODezade.VillageView;

namespace Velmora.Screens.VillageViews;

/// <summary>One thing in its picture of the day, which takes the colour of the night. Windows and fires are a picture of their own.</summary>
public sealed class MoonlitSprite : Component
{
    /// <summary>With this at the end of its name, a picture shows only what shines of the thing at night. Many have none.</summary>
    public const string Lights = "-lights";

    private Sprite picture = null!;
    private Sprite lights = null!;
    private DayNightController light = null!;

    public string Source
    {
        get;
        set
        {
            field = value;
            ShowLight();
        }
    } = "";

    /// <param name="node">Stands on the middle of the thing.</param>
    /// <param name="order">Higher ones lie in front.</param>
    /// <param name="width">In units of the world; 0 for that of the picture.</param>
    public static MoonlitSprite Make(Node node, int order, float width = 0)
    {
        var made = node.Add<MoonlitSprite>();
        made.light = ViewModel.GetInstanceOf<DayNightController>()!;
        (made.picture, made.lights) = (new Node("picture", node).Add<Sprite>(), new Node("lights", node).Add<Sprite>());
        made.picture.Order = made.lights.Order = order;
        made.picture.Size = made.lights.Size = new(width, 0);
        made.light.ObservePropertyByName(nameof(DayNightController.nightColor), made.ShowLight);
        return made;
    }

    protected override void OnDestroyed() => light.StopObserving(nameof(DayNightController.nightColor), ShowLight);

    private void ShowLight()
    {
        (picture.Source, picture.Color) = (Source, light.LightOnDay);
        (lights.Picture, lights.Color) = (light.nightColor.Alpha > 0 ? Picture.Find(Source + Lights) : null, light.nightColor);
    }
}
