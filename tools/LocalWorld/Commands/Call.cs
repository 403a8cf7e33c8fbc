using System.Text.Json;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>A command as it has come in: who sends it, for which village, with which numbers in its path, and what it says.</summary>
internal sealed class Call(GameWorld world, Player player, int? villageId, IReadOnlyList<int> numbers, JsonElement body, Func<string, bool> isPassword)
{
    public GameWorld World => world;
    public Player Player => player;

    /// <summary>
    /// Most commands name no village: they mean the one that the player looks at. He can do so on two devices at once, so his client says which one that is.
    /// </summary>
    public Village Village => villageId is { } meant ? Meant(meant) : player.LostVillage is { } lost ? throw new RefusedException($"{lost} is no longer yours.") : world.FindVillage(player.CurrentVillageId)!;

    /// <summary>The number at a placeholder of the path, counted from 0.</summary>
    public int Number(int place) => numbers[place];

    /// <summary>A village by its id, if it is the player's own.</summary>
    public Village Own(int villageId) => world.FindVillage(villageId) is { } village && village.PlayerId == player.Id
        ? village
        : throw new RefusedException("This is not your village.");

    // A member that is left out means nothing, zero or false: clients do not write those.
    public int Int(string name) => Has(name, JsonValueKind.Number, out var value) && value.TryGetInt32(out var number) ? number : 0;

    public double Fraction(string name) => Has(name, JsonValueKind.Number, out var value) ? value.GetDouble() : 0;

    public bool Flag(string name) => Has(name, JsonValueKind.True, out _);

    public string Text(string name) => Has(name, JsonValueKind.String, out var value) ? Read(value) : "";

    /// <summary>An object within the command; an empty one when it is left out.</summary>
    public Call Part(string name) => new(world, player, villageId, numbers, Has(name, JsonValueKind.Object, out var value) ? value : default, isPassword);

    public IEnumerable<string> Texts(string name) => Has(name, JsonValueKind.Array, out var value)
        ? value.EnumerateArray().Where(entry => entry.ValueKind == JsonValueKind.String).Select(Read)
        : [];

    /// <summary>Amounts of lumber, clay, iron and crop.</summary>
    public Goods Goods() => new(Int("lumber"), Int("clay"), Int("iron"), Int("crop"));

    /// <summary>Whether a member was written, and not as null.</summary>
    public bool Says(string name) => body.ValueKind == JsonValueKind.Object && body.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null;

    /// <summary>Some commands ask for the password once more.</summary>
    public void CheckPassword()
    {
        if (!isPassword(Text("password")))
            throw new RefusedException("The password is wrong.");
    }

    /// <param name="refusal">What others than its members read.</param>
    public void CheckClub(string refusal)
    {
        if (!player.GoldClub)
            throw new RefusedException(refusal);
    }

    /// <summary>Whether there is such an object at all.</summary>
    public bool IsThere => body.ValueKind == JsonValueKind.Object;

    /// <summary>Amounts of units, written as t1, t2 and so on.</summary>
    public int[] Units(int count) => [.. Enumerable.Range(1, count).Select(number => Int("t" + number))];

    public IEnumerable<int> Numbers(string name) => Has(name, JsonValueKind.Array, out var value)
        ? value.EnumerateArray().Where(entry => entry.ValueKind == JsonValueKind.Number)
            .Select(entry => entry.TryGetInt32(out var number) ? number : throw new JsonException($"{entry} is no number of anything."))
        : [];

    public IEnumerable<Call> List(string name) => Has(name, JsonValueKind.Array, out var value)
        ? value.EnumerateArray().Select(entry => new Call(world, player, villageId, numbers, entry, isPassword))
        : [];

    private Village Meant(int id) => world.FindVillage(id) is { } village && village.PlayerId != player.Id
        ? throw new RefusedException($"{village.Name} is no longer yours.")
        : Own(id);

    private static string Read(JsonElement text)
    {
        try
        {
            return text.GetString()!;
        }
        catch (InvalidOperationException half)
        {
            throw new JsonException("Half a character is no text.", half);
        }
    }

    private bool Has(string name, JsonValueKind kind, out JsonElement value)
    {
        value = default;
        return body.ValueKind == JsonValueKind.Object && body.TryGetProperty(name, out value) && value.ValueKind == kind;
    }
}
