using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>What goes on all the time, seen again and again.</summary>
internal sealed class Pulse(GameWorld world)
{
    /// <summary>Seconds between two looks, where time runs as everywhere: see <see cref="GameWorld.Beat"/>.</summary>
    public const int Beat = 1200;

    public const int BeatsAnHour = 3;
    public const int BeatsADay = 24 * BeatsAnHour;

    private const int MostTold = 20;

    /// <summary>Whoever begins a world plays for an evening, and looks at his village every few minutes.</summary>
    private const int FirstBeats = 3 * BeatsAnHour;

    private const int LooksABeat = 5;

    /// <summary>What somebody gives of his stores, in round numbers.</summary>
    private const double GivenShare = 0.03;

    private const int RoundGift = 10;

    private readonly Neighbours neighbours = new(world);
    private readonly Bazaar bazaar = new(world);
    private readonly Hunger hunger = new(world);
    private readonly Chronicle chronicle = new(world);
    private readonly Politics politics = new(world);
    private readonly Correspondence correspondence = new(world);

    /// <summary>How often something failed that was due, or a neighbour did something impossible; it should stay 0.</summary>
    public int Mishaps { get; private set; }

    public WorldEvent NextEvent() => new((world.Moment + 1L) * world.Beat, Happen);

    /// <summary>What neighbours do in between on the evening on which they begin; nothing later on.</summary>
    public WorldEvent? NextFirstLook()
    {
        if (world.Settings.IsQuiet || world.Settings.IsGrown || world.Now >= world.State.FoundedAt + (FirstBeats * world.Beat))
            return null;
        var pause = Math.Max(1, world.Beat / LooksABeat);
        var look = (world.Now / pause) + 1;
        return new(look * pause, () =>
        {
            // Whoever wants to join somebody needs his stores for an embassy.
            Attempt(politics.AnswerInvitations);
            Attempt(neighbours.Begin);
            Attempt(() => bazaar.Trade(unchecked((int)look)));
        });
    }

    /// <summary>Whoever writes a letter looks out for the answer, so that doesn't wait for the next look.</summary>
    public WorldEvent? NextAnswer() => !world.Settings.IsQuiet && world.Post.NextAnswer is { } moment ? new(moment, () => Attempt(world.Post.Answer)) : null;

    /// <summary>Lets somebody nearby set out against the player now.</summary>
    public void Threaten(Village target) => neighbours.Raiders.RaidHuman(world.Moment, target);

    /// <summary>Attackers remember how it went, and some have something to say about it.</summary>
    public void Learn(Clash clash)
    {
        neighbours.Raiders.Learn(clash);
        if (!world.Settings.IsQuiet)
            correspondence.Battle(clash);
    }

    private void Happen()
    {
        foreach (var village in world.State.Villages)
        {
            world.CatchUp(village);
            village.CalmDown(1.0 / BeatsAnHour);
        }
        foreach (var taken in world.State.Oases)
            taken.Loyalty = world.FindVillage(taken.VillageId)!.Calmer(taken.Loyalty, 1.0 / BeatsAnHour);
        foreach (var village in world.VillagesOf(world.Human))
            Attempt(() => hunger.Check(village));
        Attempt(() => world.Adventures.Appear(world.Human));
        Attempt(world.Diplomacy.Think);
        Attempt(world.Relics.Appear);
        Attempt(chronicle.Write);
        if (world.Settings.IsQuiet)
            return;

        Attempt(neighbours.Act);
        Attempt(() => bazaar.Trade(world.Moment));
        Attempt(world.Auctions.Trade);
        Attempt(correspondence.WelcomeSettlers);
        Attempt(politics.AnswerInvitations);
        Attempt(Give);
        if (world.Moment % BeatsADay > 0)
            return;
        Attempt(politics.Think);
        Attempt(neighbours.Conquer);
        Attempt(() => correspondence.Compare(new Rankings(world)));
    }

    /// <summary>Whatever fails must not stop the time in the player's world. Returns whether it went well.</summary>
    public bool Attempt(Action part)
    {
        try
        {
            part();
            return true;
        }
        catch (Exception mishap)
        {
            // What goes wrong once may go wrong every few minutes of a month away.
            if (++Mishaps <= MostTold)
                Console.Error.WriteLine($"Something in {world.Settings.Name} failed and was left out: {mishap}");
            return false;
        }
    }

    /// <summary>An ally gives a part of what he has to the common good.</summary>
    private void Give()
    {
        var luck = Chance.Hash(world.Settings.Seed, world.Moment, 17);
        if (luck % 3 != 0 || world.AllianceOf(world.Human) is not { } alliance)
            return;

        var allies = world.MembersOf(alliance).Where(ally => ally != world.Human).ToList();
        var open = Enum.GetValues<BonusKind>().Where(kind => !Gifts.IsFull(alliance, kind)).ToList();
        if (allies.Count == 0 || open.Count == 0)
            return;

        var giver = allies[(int)(luck / 5 % (uint)allies.Count)];
        var village = world.VillagesOf(giver).ElementAt((int)(luck / 7 % (uint)world.VillagesOf(giver).Count()));
        world.Settle(village);
        var gift = Goods.Of([.. village.Stock.Select(static amount => (int)(amount * GivenShare) / RoundGift * RoundGift)]);
        Neighbours.Try(() => world.Gifts.Give(giver, village, open[(int)(luck / 3 % (uint)open.Count)], gift, factor: 1));
    }
}
