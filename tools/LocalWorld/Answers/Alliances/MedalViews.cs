/*
 * Wraps one stored Medal in two shapes for clients, with an alliance or with a game world in mind;
 * both read through to the medal and take its title from Medals.NameOf.
 */
using System.Globalization;

namespace Velmora.LocalWorld.Answers;

internal sealed class AllianceMedalView(Medal medal)
{
    public int id => medal.Id;
    public string categoryId => medal.Kind.ToString(CultureInfo.InvariantCulture);
    public string categoryName => Medals.NameOf(medal);
    public int rank => medal.Rank;
    public int week => medal.Week;
    public long time => medal.Time;
    public int points => medal.Points;
}

internal sealed class MedalGameworldView(Medal medal)
{
    public int id => medal.Id;
    public string name => Medals.NameOf(medal);
    /// <summary>
    /// Medal 7 gives [#7], whatever the machine's culture.
    /// </summary>
    public string code => string.Create(CultureInfo.InvariantCulture, $"[#{medal.Id}]");
    public int type => medal.Kind;
    public int rank => medal.Rank;
}
