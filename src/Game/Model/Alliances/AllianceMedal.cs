/*
 * Decodes the category name of an alliance medal and works out the number of its picture.
 */
using System.Globalization;

namespace DODezade.Generated.GraphQL;

public partial class AllianceMedal
{
    [ObservableValue] public string categoryNameDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>The number of its picture: hundreds for the category, then the rank.</summary>
    [ObservableValue] public int spriteIndex { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        categoryNameDecoded = categoryName.DecodeBrowserLine();
        // Category 3 with rank 7 gives 307. A category id that is no whole number leaves the index
        // as it was.
        if (int.TryParse(categoryId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var category))
            spriteIndex = (category * 100) + rank;
    }
}
