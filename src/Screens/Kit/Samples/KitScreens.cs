using Velmora.Framework;

namespace Velmora.Screens.Kit;

/// <summary>The screens that show every part of the kit in all its states. They are view files like any other, in <c>kit/samples</c>.</summary>
public static class KitScreens
{
    public static readonly IReadOnlyList<string> Names = ["components", "states", "sample-building", "sample-troops", "sample-popup", "sample-sheet", "sample-panel"];

    public static void Build(Scene scene, string view)
    {
        var canvas = new Node("canvas");
        canvas.Add<GameHelper>().frameworkConfig = new();
        canvas.Add<Canvas>();
        canvas.EnterScene(scene);
        LoadTexts();
        ShowStates(ViewLibrary.Make(view, canvas));
    }

    /// <summary>No player has chosen a language here.</summary>
    internal static void LoadTexts() => Config.language = LanguageService.GetMobileTranslationValues();

    /// <summary>A picture has no pointer, so what is called after a state is put into it.</summary>
    internal static void ShowStates(Node view)
    {
        view.Find("hovered")?.Get<Control>()!.OnPointerEnter(new());
        if (view.Find("pressed")?.Get<Control>() is { } pressed)
        {
            pressed.OnPointerEnter(new());
            pressed.OnPointerDown(new());
        }

        view.Find("focused")?.Get<Control>()!.ShowFocus(true);
        if (view.Find("written")?.Get<Input>() is { } input)
            Focus.Set(input.Field.Node);
        if (view.Find("opened")?.Get<Dropdown>() is { } dropdown)
            dropdown.IsOpen = true;
    }
}
