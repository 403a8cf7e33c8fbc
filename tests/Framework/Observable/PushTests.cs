/*
 * Checks that objects pushed by the server change cached ones only when they are newer, and that a
 * Collection tells of several changes as one. The first test sends entries through
 * CacheService.Fill with a decoder that copies the entry's text into name, so the name shows which
 * entry was applied. That decoder is static, so the one before is kept and put back even if an
 * assertion fails.
 */
using RADadedudev;
using RADadedudev.Shared;

namespace Velmora.Tests.Framework.Observable;

public sealed class PushTests : TestFrames
{
    [Fact]
    public void Pushed_changes_are_told_once_and_never_undo_newer_ones()
    {
        var before = CacheService.DecodeServerObject;
        try
        {
            var village = CacheService.Get<TestVillage>("TestVillage:1", fetchIfMissing: false);
            village.objectInfos.lastFilledTime = 100;
            var told = 0;
            village.ObservePropertyByName("name", () => told++);
            CacheService.DecodeServerObject = static (filled, entry) => ((TestVillage)filled).name = (string?)entry.serzializedObject;

            // Serial 5 is applied, 4 lies behind it, and the third entry is ahead neither by its
            // serial 0 nor by its time 50 against 100. Serial 6 is applied again.
            foreach (var (serial, time, name, expected) in new[] { (5, 0L, "Oakford", "Oakford"), (4, 0L, "older", "Oakford"), (0, 50L, "older", "Oakford"), (6, 200L, "Ashford", "Ashford") })
            {
                var filled = CacheService.Fill(
                    new() { time = 120, objects = [new() { uniqueId = "TestVillage:1", className = typeof(TestVillage).FullName!, serial = serial, timestamp = time, serzializedObject = name }] },
                    []);
                // A refused entry still returns its object, so the count is 1 in each round.
                Assert.Equal((expected, 1), (village.name, filled!.Count));
            }

            Assert.Equal((2, 6, 200L), (told, village.objectInfos.serialNumber, village.objectInfos.lastFilledTime));

            CacheService.DecodeServerObject = before;
            village.ObservePropertyByName("id", () => told = -1);
            // The exception comes after the object was marked as deleted and its serial reset, and
            // it must not leave the static batch switch on.
            Assert.Throws<NotSupportedException>(() => CacheService.Fill(new() { objects = [new() { uniqueId = "TestVillage:1", className = typeof(TestVillage).FullName!, isDeleted = true }] }));
            Assert.True(village.objectInfos.isDeleted);
            Assert.Equal(0, village.objectInfos.serialNumber);
            Assert.False(VXObservable.manuallyTriggerNotifications);
        }
        finally
        {
            CacheService.DecodeServerObject = before;
        }
    }

    [Fact]
    public void A_batch_of_changes_is_told_once()
    {
        var (first, second, third) = (new TestVillage { id = 1 }, new TestVillage { id = 2 }, new TestVillage { id = 3 });
        var list = new Collection<TestVillage> { first, second };
        var told = 0;
        list.ObserveWhole(() => told++, instantlyCallWhenFilled: false);

        // Both are in the list already, so Add changes nothing and tells nobody; Replace with the
        // same two takes over their order.
        list.ChangeElements([], [second, first], MessageForClient.CacheOperation.Add);
        Assert.Equal(0, told);
        list.ChangeElements([], [second, first], MessageForClient.CacheOperation.Replace);
        Assert.Equal((1, "2 1"), (told, string.Join(' ', list.Select(static village => village.id))));
        // Removes 2 from "2 1" and appends 3. Since 1 is present, it is neither added twice nor
        // listed in addedElements.
        list.ChangeElements([second], [third, first]);
        Assert.Equal((2, "1 3"), (told, string.Join(' ', list.Select(static village => village.id))));
        Assert.Equal([second], list.removedElements);
        Assert.Equal([third], list.addedElements);
        Assert.Equal("TestVillage:7", new DTOwrapper { id = 7, typeString = "TestVillage" }.GetId());
    }
}
