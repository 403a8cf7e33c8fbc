using System.Globalization;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class QuestData
{
    private const string Texts = "achievementQuests.achQuest_";

    [ObservableValue] public string additionalInfoDecoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public int totalAchievablePoints { get; set => Set(ref field, value); }

    /// <summary>Of the times that it counts in a day, as a fraction.</summary>
    [ObservableValue] public float shareDone { get; set => Set(ref field, value); }

    /// <summary>The number in the id.</summary>
    [ObservableValue] public int questId { get; set => Set(ref field, value); }

    /// <summary>The same as keys of texts have it.</summary>
    [ObservableValue] public string questIdTwoDigits { get; set => Set(ref field, value); } = "";

    /// <summary>What distinguishes the name from those of the other quests.</summary>
    [ObservableValue] public string nameSuffix { get; set => Set(ref field, value); } = "";

    /// <summary>The same, or nothing for a quest that only its server knows: the texts without a suffix do for any.</summary>
    [ObservableValue] public string textSuffix { get; private set => Set(ref field, value); } = "";

    /// <summary>There is a word for how hard it is.</summary>
    [ObservableValue] public bool hasEffort { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        additionalInfoDecoded = additionalInfo.DecodeBrowserHtmlString();
        totalAchievablePoints = maxTimes * pointsPerTask;
        hasEffort = Translate.Has("dailyQuests_difficulty_" + difficulty);
        shareDone = Amounts.Share(completedTimesToday, maxTimes);
        if (id is null)
            return;

        questId = int.TryParse(string.Concat(id.Where(char.IsAsciiDigit)), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
        questIdTwoDigits = questId.ToString("D2", CultureInfo.InvariantCulture);
        nameSuffix = (name ?? "").Replace(Texts, "", StringComparison.Ordinal);
        textSuffix = Translate.Has(Texts + nameSuffix) ? nameSuffix : "";
    }
}
