/*
 * Checks that a translated text first loses its given beginning and end, then has its first letter
 * changed, and only then gets the new prefix and suffix.
 */
using DODezade.Utilities;
using RADadedudev;
using Velmora.Engine;
using ChangeType = DODezade.Utilities.TranslatePostprocessing.ChangeType;

namespace Velmora.Tests.Framework.Text;

public sealed class TranslatePostprocessingTests : TestFrames
{
    /// <summary>
    /// "the Barracks:" is cut to "Barracks", lowered to "barracks" and wrapped. A prefix that isn't
    /// there is no error, and a text that is used up leaves no first letter to change.
    /// </summary>
    [Theory]
    [InlineData("the Barracks:", "the ", ":", ChangeType.LowerCase, "<barracks>")]
    [InlineData("barracks", "the ", "", ChangeType.UpperCase, "<Barracks>")]
    [InlineData("the ", "the ", "", ChangeType.UpperCase, "<>")]
    public void A_translated_text_gets_another_beginning_and_end(string text, string removePrefix, string removeSuffix, ChangeType letter, string shown)
    {
        Config.language = new Dictionary<string, string> { ["name"] = text };
        var node = new Node("label");
        var label = node.Add<Label>();
        var translate = node.Add<Translate>();
        var processing = node.Add<TranslatePostprocessing>();
        (processing.prefix, processing.suffix, processing.removePrefix, processing.removeSuffix, processing.changeFirstLetter) = ("<", ">", removePrefix, removeSuffix, letter);
        // The node enters the scene only when its components are all set up.
        node.EnterScene(Scene);
        translate.SetNewKey("name");
        Frame(count: 3);
        Assert.Equal(shown, label.Text);
    }
}
