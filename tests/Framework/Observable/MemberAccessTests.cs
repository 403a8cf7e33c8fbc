/*
 * Tests how values are converted for a member and which members of a class can be reached by name.
 * TypeConvert is tried on single values, on collections with an existing target and on a record
 * that stands for a cached object. The private classes at the end show what counts as marked,
 * hidden or callable in the lookups of CacheService.
 */
using System.Globalization;
using RADadedudev;
using RADadedudev.Shared;

namespace Velmora.Tests.Framework.Observable;

public sealed class MemberAccessTests : TestFrames
{
    private enum Mood
    {
        Calm,
        Angry,
    }

    /// <summary>
    /// Each row is a value, the target type and the result. Text that cannot be read or does not
    /// fit, such as 300 for a byte, gives the default of a value type and null for a class. Halves
    /// go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4. Null stays null even for an
    /// int.
    /// </summary>
    public static TheoryData<object?, Type, object?> Conversions => new()
    {
        { "", typeof(int), 0 },
        { "12.5", typeof(double), 12.5 },
        { "abc", typeof(int), 0 },
        { "abc", typeof(MemberAccessTests), null },
        { "300", typeof(byte), (byte)0 },
        { 2.5, typeof(int), 2 },
        { 3.5, typeof(int), 4 },
        { 2.5, typeof(string), "2.5" },
        { 7, typeof(float?), 7f },
        { 1, typeof(Mood), Mood.Angry },
        { Mood.Angry, typeof(int), 1 },
        { null, typeof(int), null },
        { "one", typeof(int[]), null },
    };

    [Theory]
    [MemberData(nameof(Conversions))]
    public void A_value_becomes_what_the_member_takes_whatever_the_device_speaks(object? value, Type type, object? expected)
    {
        var culture = CultureInfo.CurrentCulture;
        // German writes decimals with a comma, so "12.5" and 2.5 come out right only if the
        // conversion ignores the current culture. The finally block restores it for later tests.
        CultureInfo.CurrentCulture = new("de-DE");
        try
        {
            Assert.Equal(expected, MemberInfoWrapper.TypeConvert(value, type));
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void Collections_are_merged_into_those_that_are_there()
    {
        var list = new ObservableList<string> { "a", "b", "c", "d" };
        Assert.Same(list, MemberInfoWrapper.TypeConvert<ObservableList<string>>(new List<int> { 1, 2 }, list));
        // The same list is refilled: the numbers become text and the two surplus entries go.
        Assert.Equal(["1", "2"], list);

        // Here "b" is overwritten, "a" added and "c" dropped, all in the map that was passed in.
        var map = new ObservableDictionary<string, int> { { "b", 5 }, { "c", 7 } };
        Assert.Same(map, MemberInfoWrapper.TypeConvert<ObservableDictionary<string, int>>(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, map));
        Assert.Equal([new("a", 1), new("b", 2)], map.OrderBy(static pair => pair.Key));

        // An array cannot grow, so it is reused only where the length fits; three elements come
        // back in a new one.
        var array = new string[2];
        Assert.Same(array, MemberInfoWrapper.TypeConvert(new[] { 1, 2 }, typeof(string[]), array));
        Assert.Equal(["1", "2", "3"], (string[])MemberInfoWrapper.TypeConvert(new[] { 1, 2, 3 }, typeof(string[]), array)!);

        Assert.Throws<InvalidCastException>(() => MemberInfoWrapper.TypeConvert("a", typeof(ObservableList<string>)));
    }

    [Fact]
    public void A_record_that_names_an_object_becomes_that_object()
    {
        Scheduler.frameworkConfig!.gameNamespace = typeof(TestVillage).Namespace!;
        Config.GameAssemblyType = typeof(TestVillage);
        var village = CacheService.Get<TestVillage>("village 7", fetchIfMissing: false);
        // GetId returns the key under which the village is cached, so the conversion finds that
        // object and copies Name into its name.
        Assert.Same(village, MemberInfoWrapper.TypeConvert<ServerObject>(new Records.TestVillageDTO { Name = "Oak" }));
        Assert.Equal("Oak", village.name);
    }

    [Fact]
    public void Only_marked_properties_fields_and_records_take_part_and_a_hidden_member_gives_way()
    {
        // Unmarked is left out, while the public field counts without an attribute. Sorting makes
        // the comparison independent of the order of the keys.
        Assert.Equal(["field", "marked"], CacheService.GetObjectInfo(typeof(Derived)).Keys.Order());
        Assert.Equal(["capital", "fields", "id", "name"], CacheService.GetObjectInfo(typeof(TestVillageDTO)).Keys.Order());
        Assert.Equal(["Run"], CacheService.GetObjectMethods(typeof(Derived)).Keys);

        var marked = CacheService.GetObjectInfo(typeof(Derived))["marked"];
        var derived = new Derived();
        // The text is converted to 5 and lands in the property of Derived. The hidden one in Base
        // has its own storage and stays 0.
        marked.SetValue(derived, "5");
        Assert.Equal((5, 0), (marked.GetValue(derived), ((Base)derived).marked));
    }

    [Theory]
    [InlineData(typeof(List<int>), "System.Collections.Generic.List<System.Int32>")]
    [InlineData(typeof(Mood), "Velmora.Tests.Framework.Observable.MemberAccessTests.Mood")]
    public void Types_read_as_one_would_write_them(Type type, string name) => Assert.Equal(name, MemberInfoWrapper.GetFriendlyTypeName(type));

    private class Base
    {
        public int field;

        [ObservableValue] public int marked { get; set; }

        public int Unmarked { get; set; }

        [UICallable]
        public void Run() => field++;
    }

    private sealed class Derived : Base
    {
        [ObservableValue] public new int marked { get; set; }
    }

    /// <summary>
    /// Nesting lets this record share its class name with the TestVillageDTO that the lookup test
    /// uses.
    /// </summary>
    private static class Records
    {
        public sealed class TestVillageDTO : IClientDTO
        {
            public string Name { get; set; } = "";

            public string GetId() => "village 7";
        }
    }
}
