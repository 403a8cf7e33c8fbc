namespace DODezade.BBCodes;

/// <summary>One kind of sign that players write into texts, such as <c>[b]bold[/b]</c>.</summary>
public interface IBBCode
{
    /// <summary>It puts a view between the words, instead of changing them.</summary>
    bool BreaksText { get; }

    /// <summary>The sign around a value, as the game itself writes it.</summary>
    string Wrap(string text);

    /// <summary>For those that change words.</summary>
    TextPart Replace(string text);

    /// <summary>For those that put views in.</summary>
    void ReplaceTextWithLineBreak(List<TextPart> parts);
}

/// <summary>What it shows depends on whose text it stands in.</summary>
public interface IBBCodeNeedsAllianceId
{
    void SetAllianceId(int allianceId);
}

/// <summary>Offered to whoever writes about an alliance.</summary>
public interface IBBCodeInsertable
{
    string Name { get; }

    string Description { get; }

    string Example { get; }
}
