/*
 * Matches the language's flag text to a CountryFlagEnum value after each answer.
 */
using DODezade.Enums;

namespace DODezade.Generated.GraphQL;

public partial class Language
{
    [ObservableValue] public CountryFlagEnum countryFlagEnum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // Case is ignored; a missing or unknown flag gives the enum's value 0.
        countryFlagEnum = Enum.GetValues<CountryFlagEnum>().FirstOrDefault(known => string.Equals(known.ToString(), flag, StringComparison.OrdinalIgnoreCase));
    }
}
