using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>A goal with several steps, each with a reward.</summary>
internal sealed class TaskType
{
    private readonly Wording name;
    private readonly Wording description;

    private TaskType(Table.Row row)
    {
        Key = row.Text("type");
        name = row.Wording();
        description = row.Wording("text_en", "text_de");
        IsOfAccount = row.Text("scope") == "account";
        Building = row.Int("building");
        Measure = row.Text("measure");
        Steps = row.Ints("steps");
        Resources = row.Ints("resources");
        Experience = row.Ints("experience");
    }

    public static IReadOnlyList<TaskType> All { get; } = [.. Table.Read("tasks.tsv").Rows.Select(row => new TaskType(row))];

    public string Key { get; }
    public string Name => name;

    /// <summary>It counts once for all villages.</summary>
    public bool IsOfAccount { get; }

    /// <summary>The type of building that it is about; 0 for none.</summary>
    public int Building { get; }

    public string Measure { get; }
    public IReadOnlyList<int> Steps { get; }

    /// <summary>Of each kind.</summary>
    public IReadOnlyList<int> Resources { get; }

    public IReadOnlyList<int> Experience { get; }

    /// <summary>What is to be done for the step that asks for so much; where one is said differently, that stands first.</summary>
    public string Description(int goal)
    {
        var wordings = ((string)description).Split('|');
        return string.Format(CultureInfo.CurrentUICulture, goal == 1 ? wordings[0] : wordings[^1], goal);
    }
}
