/*
 * Shows a country's picture as soon as Country is set. Some values have picture names of their
 * own; the rest use the enum name in lower case, so DE gives "flags/de".
 */
namespace Velmora.Screens.Social.Profile;

/// <summary>The flag of a country, or of what players can choose like one.</summary>
public sealed class Flag : Image
{
    [Stored]
    public CountryFlagEnum Country
    {
        get;
        set
        {
            field = value;
            Source = PictureOf(value);
        }
    }

    /// <summary>
    /// Invariant lower case keeps the path the same whatever the player's culture.
    /// </summary>
    public static string PictureOf(CountryFlagEnum country) => country switch
    {
        CountryFlagEnum.Unknown => "",
        CountryFlagEnum.UK => "flags/gb",
        CountryFlagEnum.CHINA => "flags/cn",
        CountryFlagEnum.ARABIA => "flags/arabia",
        CountryFlagEnum.COM or CountryFlagEnum.INTERNATIONAL => "flags/world",
        _ => "flags/" + country.ToString().ToLowerInvariant(),
    };

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(30);
    }
}
