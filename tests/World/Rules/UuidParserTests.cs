/*
 * Checks that UuidParser reads site, world, kind, id and start time out of a version 1 UUID. Parse
 * throws on text that is no such identifier, while ParseToBytes answers even empty text with
 * sixteen bytes.
 */
using UUIDLibrary;

namespace Velmora.Tests.World.Rules;

public sealed class UuidParserTests
{
    private const string World = "c5db4c00-ece1-11ef-093c-000000000007";

    [Fact]
    public void An_identifier_tells_site_world_and_age()
    {
        var parsed = UuidParser.Parse(World);

        Assert.Equal(("de", "europe", "dex2", "de_DE"), (parsed.Domain, parsed.Region, parsed.Shortcut, parsed.LangIso));
        Assert.Equal((60, "x2", "GAME", 7L, true), (parsed.WorldId, parsed.WorldType, parsed.Typ, parsed.Id, parsed.Valid));
        Assert.Equal(new DateTimeOffset(2025, 2, 17, 3, 46, 30, TimeSpan.Zero).ToUnixTimeSeconds(), parsed.Start);
        // Hyphens and case carry no meaning, so both spellings have to give equal results.
        Assert.Equal(parsed, UuidParser.Parse(World.ToUpperInvariant().Replace("-", "")));
    }

    [Theory]
    [InlineData("c5db4c00-ece1-11ef-0907-ff0000000007", null, false)]
    [InlineData("c5db4c00-ece1-11ef-0907-050000000007", null, true)]
    [InlineData("c5db4c00-ece1-11ef-0907-020000000007", "VILLAGE", true)]
    public void The_kind_may_be_unknown(string text, string? kind, bool valid)
    {
        // A missing kind alone does not make an identifier invalid: the row with 05 has none and
        // still counts as valid.
        var parsed = UuidParser.Parse(text);
        Assert.Equal((kind, valid), (parsed.Typ, parsed.Valid));
    }

    [Fact]
    public void What_is_no_identifier_is_refused()
    {
        Assert.Equal(new byte[16], UuidParser.ParseToBytes(""));
        Assert.Equal("uuid version 1 expected", Assert.Throws<InvalidOperationException>(() => UuidParser.Parse("")).Message);
    }
}
