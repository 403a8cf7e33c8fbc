/*
 * Compares ways of reading the same JSON text of villages: into new model objects, into existing
 * ones, into records alone, and with JsonSerializer. Villages makes the text by walking the
 * selection that OwnVillage asks for, with Write for objects and WriteValue for their fields, each
 * calling the other for nested data. Read turns the text into records, and Fill copies these into
 * the model and then plays a frame, so the times for model objects include all three steps.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using DODezade.GraphQL.DTO;
using Velmora.Contract;

namespace Velmora.Tests.Benchmarks;

/// <summary>One megabyte of villages, read into model objects; beside it the same text read into records by a general reader with generated metadata.</summary>
internal static class VillagesBenchmark
{
    private static readonly Headless Client = new();

    public static void Run()
    {
        var canvas = new Node("canvas");
        canvas.EnterScene(Scenes.Lasting);
        canvas.Add<GameHelper>().frameworkConfig = new();
        var json = Villages(1_000_000);
        // The cache is reset and the list is empty in each run, so every village is made anew.
        var model = Measure.Milliseconds(40, () =>
        {
            CacheService.ResetCacheService();
            Fill(json, []);
        });

        List<OwnVillage> villages = [];
        // Makes the objects outside the measurement; the runs after it find the list filled and
        // only copy values.
        Fill(json, villages);
        var again = Measure.Milliseconds(40, () => Fill(json, villages));
        var records = Measure.Milliseconds(40, () => Read(json));
        var general = Measure.Milliseconds(40, () => JsonSerializer.Deserialize(json, VillageRecords.Default.ListOwnVillageDTO));

        Measure.Tell("villages: 1 MB into new model objects", $"{model:0.00} ms");
        Measure.Tell("villages: the same into a general reader's records", $"{general:0.00} ms, {general / model:0.00} times as long");
        Measure.Tell("villages: the same into our records", $"{records:0.00} ms");
        Measure.Tell("villages: again into the objects that hold it", $"{again:0.00} ms");
    }

    private static List<ServerRecord?> Read(string json) => ServerRecord.ReadList(json, static _ => new OwnVillageDTO(), hasKinds: false);

    private static void Fill(string json, List<OwnVillage> villages)
    {
        var records = Read(json);
        // The list grows only where it is too short, so a second call with the same text adds
        // nothing.
        for (var index = 0; index < records.Count; index++)
        {
            if (index == villages.Count)
                villages.Add(new());
            villages[index].CopyValuesFromDTO(records[index]!, (int)OwnVillage.Query.All, beSilent: false);
        }

        Client.Frame();
    }

    private static string Villages(int length)
    {
        var json = new StringBuilder("[");
        // Stops after the village that reaches the length, so the text is a little longer than
        // asked for.
        for (var number = 1; json.Length < length; number++)
            Write(json.Append(number == 1 ? "" : ","), typeof(OwnVillageDTO), new OwnVillage().GetGraphQLBody(0), number);
        return json.Append(']').ToString();
    }

    /// <summary>An object with everything that a selection asks for.</summary>
    private static void Write(StringBuilder json, Type type, string selection, int number)
    {
        json.Append('{');
        // A selection is a row of names, each followed by a comma or by a block in braces. In
        // "id,owner{name,}," the first turn takes "id" up to index 2 and goes on at 3; the second
        // finds the brace at 8, takes "name," as the inner part and ends at 16, the length. A last
        // name without a comma would make the slice fail.
        for (var at = 0; at < selection.Length;)
        {
            var end = selection.AsSpan(at).IndexOfAny(',', '{') + at;
            var name = selection[at..end];
            var inner = "";
            if (selection[end] == '{')
            {
                var depth = 1;
                var begin = end + 1;
                // Counts braces until the block's own one closes, so blocks may be nested.
                // Afterwards, end is one past the closing brace, hence the -1 below.
                for (end = begin; depth > 0; end++)
                    depth += selection[end] == '{' ? 1 : selection[end] == '}' ? -1 : 0;
                inner = selection[begin..(end - 1)];
            }

            json.Append(at == 0 ? "" : ",").Append('"').Append(name).Append("\":");
            // A name without a public field of its own takes the type of idString, which must then
            // exist.
            var field = type.GetField(name) ?? type.GetField("idString")!;
            WriteValue(json, field.FieldType, name, inner, number);
            at = end + 1;
        }

        json.Append('}');
    }

    private static void WriteValue(StringBuilder json, Type type, string name, string inner, int number)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (typeof(IList).IsAssignableFrom(type))
        {
            json.Append('[');
            // The factor 50 is larger than the longest list, so entries of neighbouring parents
            // get different numbers: the buildings of village 2 have 100 to 139, those of village
            // 3 have 150 to 189.
            for (var entry = 0; entry < (name == "buildings" ? 40 : 4); entry++)
                WriteValue(json.Append(entry == 0 ? "" : ","), type.GenericTypeArguments[0], name, inner, (number * 50) + entry);
            json.Append(']');
        }
        else if (typeof(ServerRecord).IsAssignableFrom(type))
        {
            Write(json, type, inner, number);
        }
        else if (type == typeof(string) && name == "id")
        {
            // Kinds of units: a letter and their number.
            json.Append($"\"u{(number % 10) + 1}\"");
        }
        else
        {
            // For number 7 and the name "title" this gives "title 7" as text, true, 7.5 or 7,
            // depending on the type; whatever isn't text, bool or float is written as a whole
            // number.
            json.Append(type == typeof(string) ? $"\"{name} {number}\"" : type == typeof(bool) ? "true" : type == typeof(float) ? $"{number}.5" : $"{number}");
        }
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, GenerationMode = JsonSourceGenerationMode.Metadata)]
[JsonSerializable(typeof(List<OwnVillageDTO>))]
internal sealed partial class VillageRecords : JsonSerializerContext;
