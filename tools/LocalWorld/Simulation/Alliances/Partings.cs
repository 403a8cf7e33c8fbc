/*
 * Sends lent troops home some time after an alliance has left a union. Begin notes who parted and
 * when the men are due; Complete takes up the partings whose time has come and searches villages
 * and oases for guests to return. Who still counts as parted is judged only then, by the alliances
 * the owners have at that moment.
 */
namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>Calls home who still stands with former friends.</summary>
internal sealed class Partings(GameWorld world)
{
    /// <summary>
    /// The numbers are copied, so later changes to the union's list don't touch the parting.
    /// </summary>
    public void Begin(int allianceId, IEnumerable<int> formerFriends) =>
        world.State.Partings.Add(new Parting(allianceId, [.. formerFriends], world.Now + Diplomacy.RecallInHours * 3600));

    public void Complete()
    {
        // Copied to a list, because the loop removes from the one it reads.
        foreach (var parting in world.State.Partings.Where(parting => parting.HomeAt <= world.Now).ToList())
        {
            world.State.Partings.Remove(parting);
            foreach (var village in world.State.Villages)
                CallHome(parting, world.CellOf(village).Id, village, village.Guests);
            foreach (var oasis in world.State.Oases)
                CallHome(parting, oasis.CellId, world.FindVillage(oasis.VillageId)!, oasis.Guests);
        }
    }

    private void CallHome(Parting parting, int cellId, Village host, List<Garrison> guests)
    {
        // Captives stay where they are.
        foreach (var guest in guests.Where(guest => !guest.IsCaptive && HaveParted(parting, host, world.FindVillage(guest.HomeId)!)).ToList())
        {
            // Settled before the guests go, so that the time until now is reckoned with them
            // there.
            world.Settle(host);
            guests.Remove(guest);
            world.Marches.Return(world.FindVillage(guest.HomeId)!, cellId, guest.Units);
        }
    }

    /// <summary>Whoever has found together again meanwhile stays.</summary>
    private bool HaveParted(Parting parting, Village host, Village home)
    {
        // Either side may be the host. If 7 has left 3 and 5, men of 7 go home from 5 and men of 5
        // from 7, but those of 3 stay with 5.
        var (one, other) = (world.Owner(host), world.Owner(home));
        return ((one.AllianceId == parting.AllianceId && IsFormerFriend(other)) || (other.AllianceId == parting.AllianceId && IsFormerFriend(one)))
            && !world.Diplomacy.AreInOneUnion(one, other);

        bool IsFormerFriend(Player player) => player.AllianceId is { } alliance && parting.FormerFriends.Contains(alliance);
    }
}
