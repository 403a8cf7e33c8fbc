/*
 * Feeds JSON answers to the generated records and checks what Read makes of them. The cases cover
 * values that do not fit, broken surrogate pairs, overlong names, reports of known and unknown
 * kinds, and enumerations. Several put a good member after the odd one, to show that reading goes
 * on.
 */
using DODezade.Generated.GraphQL;
using DODezade.GraphQL.DTO;
using Velmora.Contract;

namespace Velmora.Tests.Contract;

public sealed class AnswerTests
{
    [Fact]
    public void A_value_that_makes_no_sense_is_reported_with_its_place_and_the_rest_is_read()
    {
        List<(string Text, string Record)> reported = [];
        // The handler is static and not tied to one record, so it is set before Read to catch the
        // faults.
        ServerRecord.Unreadable = (text, record) => reported.Add((text, record));
        var village = new OwnVillageDTO();

        village.Read("""{"id":7,"population":{"of":[1]},"news":[{}],"trainingTroops":[{"unitsLeft":3},{"building":{"id":"x"},"unitsLeft":4}],"name":"Ash"}""");

        Assert.Equal((7, null, "Ash"), (village.id, village.population, village.name));
        Assert.Equal([3, 4], village.trainingTroops!.Select(batch => batch!.unitsLeft));
        // Exactly two reports are expected, in reading order, so the empty object in news brings
        // none. Record names the innermost record, while the path starts at the outermost and
        // counts from 0.
        Assert.Collection(reported,
            fault => Assert.Equal(("OwnVillageDTO", true), (fault.Record, fault.Text.Contains(" at population:\n"))),
            fault => Assert.Equal(("BuildingDTO", true), (fault.Record, fault.Text.Contains(" at trainingTroops[1].building.id:\n"))));
    }

    [Theory]
    [InlineData(@"Oak\ud83d", "Oak\uFFFD")]
    [InlineData(@"\udc00\ud83d\udc00 \u00e9", "\uFFFD\ud83d\udc00 é")]
    [InlineData(@"a\n\t\""\\\/b", "a\n\t\"\\/b")]
    public void Half_an_emoji_costs_one_sign_and_no_answer(string written, string read)
    {
        var village = new OwnVillageDTO();
        village.Read($$"""{"name":"{{written}}","id":7}""");
        Assert.Equal((read, 7), (village.name, village.id));
    }

    [Fact]
    public void Of_a_name_without_an_end_the_beginning_is_kept_and_of_other_texts_all()
    {
        var (village, alliance) = (new OwnVillageDTO(), new AllianceDTO());
        // The name is cut from 40,000 signs to 1000, and the id behind it must still be read.
        village.Read($$"""{"name":"{{new string('a', 40_000)}}","id":7}""");
        alliance.Read($$"""{"description1":"{{new string('a', 40_000)}}"}""");
        Assert.Equal((1000, 7, 40_000), (village.name!.Length, village.id, alliance.description1!.Length));
    }

    [Fact]
    public void The_server_names_the_kind_of_a_report()
    {
        var page = new ReportInterfacePaginationDTO();

        // The kind stands after the id here, so it cannot be relied on to come first. An unknown
        // kind gives the base record with its id, and a null edge keeps its place in the list.
        page.Read("""{"edges":[{"node":{"id":1,"__typename":"SettlingReport","mapId":5}},{"node":{"id":2,"__typename":"NewKind","mapId":5}},null]}""");

        Assert.Equal(5, Assert.IsType<SettlingReportDTO>(page.edges![0]!.node).mapId);
        Assert.Equal(2, Assert.IsType<ReportInterfaceDTO>(page.edges[1]!.node).id);
        Assert.Null(page.edges[2]);
    }

    [Fact]
    public void Members_of_enumerations_are_read_by_name_or_number()
    {
        var record = new SilverAccountingRecordDTO();
        // The name differs in case from the member Quest, and the number comes in quotes.
        record.Read("""{"reason":"QUEST","silverChange":"-5"}""");
        Assert.Equal((SilverAccountingReason.Quest, -5), (record.reason, record.silverChange));

        var wonder = new NativesWWInfoboxMessageDTO();
        wonder.Read("""{"nativesWWType":2,"reachedLevel":50}""");
        Assert.Equal((NativesWWInfoboxMessageType.FINISHED, (NativesWWInfoboxMessageType)50), (wonder.nativesWWType, wonder.reachedLevel));
    }
}
