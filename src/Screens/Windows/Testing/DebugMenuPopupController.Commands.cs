/*
 * Turns each button of the test menu into a text command for the server. Commands that are
 * complete go straight to CallDebugFunction; those that lack a value go through
 * CallDebugFunctionWithInputField, which asks for it and appends it. Each one also names the part
 * of the client's data to ask for again afterwards, so that the screens show what the command has
 * changed.
 */
using System.Globalization;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Popups.Debug;

public partial class DebugMenuPopupController
{
    /// <summary>
    /// The level for each slot of the whole village that has a building; empty slots get 0.
    /// </summary>
    private const int FullLevel = 20;

    /// <summary>What stands on the slots 1 to 40 of a village that has everything.</summary>
    private static readonly TypeId[] WholeVillage =
    [
        TypeId.Woodcutter, TypeId.Cropland, TypeId.Woodcutter, TypeId.IronMine, TypeId.ClayPit,
        TypeId.ClayPit, TypeId.IronMine, TypeId.Cropland, TypeId.Cropland, TypeId.IronMine,
        TypeId.IronMine, TypeId.Cropland, TypeId.Cropland, TypeId.Woodcutter, TypeId.Cropland,
        TypeId.ClayPit, TypeId.Woodcutter, TypeId.ClayPit, TypeId.Warehouse, TypeId.Granary,
        TypeId.Barracks, TypeId.TownHall, TypeId.Smithy, TypeId.Academy, TypeId.Workshop,
        TypeId.MainBuilding, TypeId.Stable, TypeId.Embassy, TypeId.Marketplace, TypeId.Treasury,
        TypeId.HeroMansion, TypeId.Hospital, 0, TypeId.Residence, 0,
        0, 0, 0, TypeId.RallyPoint, 0,
    ];

    [UICallable] public Promise<string> FillUpResources() => CallDebugFunction("resource --fillup", Refresh.Player);

    [UICallable] public Promise<string> FillUpTroops() => CallDebugFunction("troop --all", Refresh.Village);

    [UICallable] public Promise<string> FillUpInventory() => CallDebugFunction("hero --fillup", Refresh.Hero);

    /// <summary>
    /// The place in the list gives the slot: index 0 is slot 1 with a woodcutter at level 20, and
    /// index 32 is slot 33 with type 0 and level 0. Empty slots are written too, so the list holds
    /// all 40. Moving an entry moves its building to another slot.
    /// </summary>
    [UICallable] public Promise<string> PimpVillage() => CallDebugFunction($"village -i [{string.Join(',', WholeVillage.Select(WriteSlot))}]", Refresh.Village);

    /// <summary>
    /// Basic asks again for the player, his village and his hero together, as events of all sorts
    /// are finished here.
    /// </summary>
    [UICallable] public Promise<string> SpeedUpAllEvents() => CallDebugFunction("event --all", Refresh.Basic);

    [UICallable] public Promise<string> SpeedUpPlayerEvents() => CallDebugFunction("event --player", Refresh.Basic);

    [UICallable] public Promise<string> SpeedUpBuildEvents() => CallDebugFunction("event --build", Refresh.Basic);

    [UICallable] public Promise<string> SpeedUpTradeEvents() => CallDebugFunction("event --trade", Refresh.Basic);

    /// <summary>
    /// Only the village is asked for again here, unlike after the other event commands.
    /// </summary>
    [UICallable] public Promise<string> SpeedUpTroopEvents() => CallDebugFunction("event --troop", Refresh.Village);

    [UICallable] public Promise<string> CreateReports() => CallDebugFunction("report --createexamplesall", Refresh.Player);

    /// <summary>
    /// The space at the end matters, as the answer is appended unchanged: "yes" gives "hero --alive
    /// yes". The last two arguments are the title of the popup and the text that it begins with.
    /// </summary>
    [UICallable] public void HeroAlive() => CallDebugFunctionWithInputField("hero --alive ", Refresh.Hero, "HeroAlive", "yes or no");

    [UICallable] public void ChangePlayersTribe() => CallDebugFunctionWithInputField("player -v ", Refresh.Basic, "ChangePlayersTribe", "0");

    [UICallable] public void SetGold() => CallDebugFunctionWithInputField("player --setgold ", Refresh.Player, "SetGold", "10000");

    [UICallable] public void SetSilver() => CallDebugFunctionWithInputField("player --setsilver ", Refresh.Player, "SetSilver", "10000");

    [UICallable] public void SetCulturePoints() => CallDebugFunctionWithInputField("player --kp ", Refresh.Player, "SetCulturePoints", "10000");

    [UICallable] public void CreateVillage() => CallDebugFunctionWithInputField("village -c ", Refresh.Village, "CreateVillage", "");

    [UICallable] public void ConquerVillage() => CallDebugFunctionWithInputField("village --conquer ", Refresh.Village, "ConquerVillage", "");

    /// <summary>
    /// With nothing in front, what is typed is the whole command. What it changes can't be known,
    /// so the wide refresh follows.
    /// </summary>
    [UICallable] public void CustomCheat() => CallDebugFunctionWithInputField("", Refresh.Basic, "CustomCheat", "");

    /// <summary>
    /// Here the command ends in a dash and the answer is the letter of an option: the default "d"
    /// gives "premiumFeature -f club -d". A space after the dash would tear the option apart.
    /// </summary>
    [UICallable] public void SetGoldClub() => CallDebugFunctionWithInputField("premiumFeature -f club -", Refresh.Basic, "SetGold", "d");

    [UICallable] public void SetVelmoraPlus() => CallDebugFunctionWithInputField("premiumFeature -f plus -", Refresh.Basic, "SetVelmoraPlus", "d");

    // The server reads this very order, and numbers as texts.
    private static string WriteSlot(TypeId type, int index) =>
        string.Create(CultureInfo.InvariantCulture, $$"""{"aid":"{{index + 1}}","gid":"{{(int)type}}","stufe":"{{(type == 0 ? 0 : FullLevel)}}"}""");
}
