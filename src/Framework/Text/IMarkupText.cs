namespace Velmora.Framework;

/// <summary>A control that can show the tags of a translated text, like the label inside it.</summary>
public interface IMarkupText
{
    /// <summary>Its text is markup; otherwise it gets plain words.</summary>
    bool IsMarkup { get; }
}
