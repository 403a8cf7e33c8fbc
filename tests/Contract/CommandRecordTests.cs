/*
 * Pins down how request and answer bodies behave as records. Bodies are written to exact JSON and
 * read back to an equal object; other tests cover required members, equality with hash codes, and
 * the text form. The expected strings and numbers are literal, so a change in member order or
 * format shows up here.
 */
using System.IO;
using RestAPI.Model;
using Velmora.Contract;

namespace Velmora.Tests.Contract;

public sealed class CommandRecordTests
{
    /// <summary>
    /// Members left unset are not written, but a zero that was passed is, as aid shows.
    /// Enumerations are written by their wire value, such as 2 for NUMBER_2 or "Can't login" for
    /// Cantlogin.
    /// </summary>
    public static TheoryData<object, string> Bodies => new()
    {
        { new BuildingBuildRequestBody(BuildingBuildRequestBody.ActionEnum.Build), """{"action":"build"}""" },
        { new BuildingBuildRequestBody(BuildingBuildRequestBody.ActionEnum.Build, 10, true), """{"action":"build","buildingId":10,"masterBuilder":true}""" },
        { new StartCelebrationRequestBody(StartCelebrationRequestBody.TypeEnum.NUMBER_2, StartCelebrationRequestBody.ActionEnum.Celebration), """{"type":2,"action":"celebration"}""" },
        { new AllowLoyaltyDecrease(5), """{"villageId":5,"state":false}""" },
        { new UnitsSetWithHero(t11: 1), """{"t11":1}""" },
        { new TargetVillageData(aid: 0), """{"aid":0}""" },
        { new CreateTicketRequest(CreateTicketRequest.CategoryEnum.Cantlogin, "é", "\"") , """{"category":"Can't login","subject":"é","message":"\""}""" },
        { new DebugApiRequestBody("troop --all"), """{"command":"troop --all"}""" },
    };

    [Theory]
    [MemberData(nameof(Bodies))]
    public void A_body_is_written(object body, string json)
    {
        Assert.Equal(json, CommandRecord.Serialize(body));
        // The parameter is typed object, so the reader needs the run-time type; the comparison
        // then relies on the record's own equality.
        Assert.Equal(body, CommandJson.Read(json, body.GetType()));
    }

    [Fact]
    public void An_answer_may_lack_what_a_request_must_have()
    {
        // Reading accepts an empty object and leaves the member null, while the constructor below
        // throws.
        Assert.Null(CommandJson.Read<LogoutResponseBody>("{}")!.RedirectTo);
        var error = Assert.Throws<InvalidDataException>(() => new AdSalesEndsRequest());
        Assert.Equal("vrid is a required property for AdSalesEndsRequest and cannot be null", error.Message);
    }

    [Fact]
    public void Records_are_equal_when_their_members_are()
    {
        // Two separate lists with the same content, so equality and hash must go by elements and
        // not by reference.
        var one = new DeleteFarmSlotsRequest([1, 2]);
        var other = new DeleteFarmSlotsRequest([1, 2]);

        Assert.Equal(one, other);
        Assert.Equal(one.GetHashCode(), other.GetHashCode());
        // This is 41 multiplied by 59 eleven times, wrapped to 32 bits: eleven steps that each add
        // 0.
        Assert.Equal(1059395931, new UnitsSetWithHero().GetHashCode());
        // Each set member multiplies by 59 and adds its hash: 2420, then 142790, then 8424611. The
        // unset As takes no step.
        Assert.Equal((((41 * 59) + 1) * 59 + 10) * 59 + 1, new BuildingBuildRequestBody(BuildingBuildRequestBody.ActionEnum.Build, 10, true).GetHashCode());
    }

    [Fact]
    public void Texts_name_members_and_hide_passwords()
    {
        // Lines end in \n on any platform, and the unset As is listed with nothing behind it.
        Assert.Equal("class BuildingBuildRequestBody {\n  Action: Build\n  BuildingId: 10\n  MasterBuilder: True\n  As: \n}\n",
            new BuildingBuildRequestBody(BuildingBuildRequestBody.ActionEnum.Build, 10, true).ToString());
        Assert.DoesNotContain("secret", new LoginRequestBody("Ada", "secret").ToString());
    }
}
