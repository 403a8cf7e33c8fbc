/*
 * Runs the REST client against a real HttpListener on the loopback address and compares what goes
 * over the wire, and what comes back, with what is expected. A call returns a pending promise;
 * Answered then plays the server for that one request, notes what arrived in received and runs a
 * frame of the host, after which the promise must be settled. The test framework builds a new
 * instance for each test, so host, listener, port and received are not shared between tests.
 * Checks that need no server, such as those on file names and mime types, skip Answered.
 */
using System.IO;
using System.Net;
using System.Text;
using RestAPI.Api;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Engine;

namespace Velmora.Tests.Contract;

public sealed class CommandTests : IDisposable
{
    private readonly Host host = new(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
    private readonly HttpListener server = new();
    /// <summary>
    /// One line per request: method, raw address, cookie, nonce and body, joined by single spaces.
    /// A missing header leaves its place empty, so a GET without a nonce ends in two spaces, as in
    /// "GET /api/info? JWT=a  ".
    /// </summary>
    private readonly List<string> received = [];
    private readonly Configuration configuration;

    public CommandTests()
    {
        // The trailing slash is required by HttpListener for a prefix. The same address is the
        // client's base, so the path "/x" arrives as /api/x.
        var address = $"http://127.0.0.1:{FreePort.Find()}/api/";
        server.Prefixes.Add(address);
        server.Start();
        configuration = new(new Dictionary<string, string> { ["Cookie"] = "JWT=a" }, address);
    }

    public void Dispose()
    {
        server.Close();
        host.Dispose();
    }

    [Fact]
    public void A_command_in_two_steps_brings_its_one_time_code_back()
    {
        var troops = new TroopApi(configuration);
        var body = new SendTroopsRequestBody(SendTroopsRequestBody.ActionEnum.TroopsSend, eventType: SendTroopsRequestBody.EventTypeEnum.NUMBER_4, troops: [new(t1: 5)]);

        // The header is sent as X-Nonce and looked up as x-nonce, so finding it must not depend on
        // the spelling the server chose. Its first value goes into the second step, which sends
        // the same body again.
        var prepared = Answered(troops.SendTroopsGetOneTimeToken(body), 200, "{}", ("X-Nonce", "once")).Value;
        Answered(troops.SendTroopsConfirmAction(prepared.Headers["x-nonce"][0], body), 200, "");

        // The enum member NUMBER_4 travels as the bare number 4, and of the troops just t1 is
        // written, since the kinds that were not set are left out.
        const string Json = """{"action":"troopsSend","eventType":4,"troops":[{"t1":5}]}""";
        Assert.Equal([$"PUT /api/troop/send JWT=a  {Json}", $"POST /api/troop/send JWT=a once {Json}"], received);
    }

    [Fact]
    public void Addresses_hold_what_belongs_into_them()
    {
        Answered(new GeneralApi(configuration).GeneralInfo(), 200, """{"tribes":4}""");
        Answered(new FarmListsApi(configuration).FarmListDelete(7), 200, "");
        Answered(new AuthenticationApi(configuration).AuthAuth("n", "a&b", new object(), redirect: false, responseType: "token"), 200, "{}");

        // The 7 lands in the path, and "a&b" becomes a%26b because a bare & would start another
        // parameter. The question mark stays even when no parameter follows it.
        Assert.Equal(
            ["GET /api/info? JWT=a  ", "DELETE /api/farm-list/7? JWT=a  ", "POST /api/auth?redirect=false&code=a%26b&response_type=token JWT=a  {}"],
            received);
    }

    /// <summary>
    /// The body decides the class of the error, not the status alone: a JSON answer to a refusal
    /// gives an ApiException with the text "#errorId: message", while HTML, or a 200 whose "tribes"
    /// is no number, gives an IrregularApiException. A null message means that the text is not
    /// compared.
    /// </summary>
    [Theory]
    [InlineData(400, """{"error":"x","errorId":"42","message":"Not allowed"}""", typeof(ApiException), 400, "#42: Not allowed")]
    [InlineData(404, "null", typeof(ApiException), 404, "#: Error was null")]
    [InlineData(500, "<html>", typeof(IrregularApiException), 500, null)]
    [InlineData(200, """{"tribes":"many"}""", typeof(IrregularApiException), 200, null)]
    public void A_failure_says_what_is_known_of_it(int status, string answer, Type type, int code, string? message)
    {
        var error = Answered(new GeneralApi(configuration).GeneralInfo(), status, answer).Error!;

        Assert.IsType(type, error);
        Assert.Equal(code, error is ApiException refused ? refused.ErrorCode : ((IrregularApiException)error).ErrorCode);
        if (message is not null)
            Assert.Equal(message, error.Message);
    }

    [Fact]
    public void A_command_that_lacks_something_is_not_sent()
    {
        var sent = 0;
        ApiClient.ApiRequestSent += _ => sent++;

        // The arguments are checked before anything is sent, so the promise has already failed
        // when the call returns and its Error can be read without a frame.
        var asked = new TroopApi(configuration).SendTroopsConfirmAction(null!, null!);

        Assert.Equal("Missing required parameter 'xNonce' when calling TroopApi->SendTroopsConfirmAction", asked.Error!.Message);
        Assert.Equal(0, sent);
    }

    [Fact]
    public void A_form_travels_in_the_body_or_where_there_is_none_in_the_address()
    {
        var form = new Dictionary<string, string> { ["a b"] = "ü&" };
        // Three ways for the same form: joined with the body by & when there is one, moved into
        // the address for a GET, and sent as multipart when a file comes along. "ü&" turns into
        // %C3%BC%26 in the first two and stays as it is in the third.
        Answered(Call("POST", "x", form), 200, "");
        Answered(Call("GET", null, form), 200, "");
        Answered(Call("POST", null, form, new FileParameter("log", "line"u8.ToArray(), "a.txt")), 200, "");

        Assert.Equal(["POST /api/x JWT=  a%20b=%C3%BC%26&x", "GET /api/x?a%20b=%C3%BC%26 JWT=  "], received[..2]);
        // Multipart text has a boundary that differs from call to call, so a pattern is matched
        // instead of a whole line; (?s) lets the dots run across line breaks.
        Assert.Matches("(?s)name=\"?a b\"?.*ü&.*name=log; filename=a.txt.*line", received[2]);

        // Goes straight to CallApi with its own cookie header, which is why the lines above show
        // "JWT=" and not the "JWT=a" of the configuration.
        Promise<ApiResponse<object>> Call(string method, string? body, Dictionary<string, string> form, params FileParameter[] files) =>
            configuration.ApiClient.CallApi<object>("/x", method, [], body, new Dictionary<string, string> { ["Cookie"] = "JWT=" }, form, files, new Dictionary<string, string>(), "text/plain");
    }

    [Theory]
    [InlineData("report.txt", "report.txt")]
    [InlineData("../../report.txt", "report.txt")]
    [InlineData("C:\\windows\\report.txt", "report.txt")]
    public void An_answer_with_a_name_becomes_a_file_in_the_folder_for_them(string named, string file)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // Nobody has created the "answers" folder yet, so Deserialize has to do it. Of the name in
        // the header just the last part may survive, with slashes as well as backslashes.
        configuration.TempFolderPath = Path.Combine(folder, "answers");
        var answer = new HttpAnswer(200, new Dictionary<string, List<string>> { ["content-disposition"] = [$"attachment; filename=\"{named}\""] }, "text"u8.ToArray());

        // The stream must be closed before the folder is deleted below, as an open file can block
        // that.
        using (var stream = (FileStream)configuration.ApiClient.Deserialize(answer, typeof(Stream))!)
            Assert.Equal(Path.Combine(folder, "answers", file), stream.Name);

        Assert.Equal("text", configuration.ApiClient.Deserialize(answer, typeof(string)));
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("application/json", true)]
    [InlineData("Application/JSON; charset=UTF8", true)]
    [InlineData("application/vnd.company+json", true)]
    [InlineData("application/json-patch+json", true)]
    [InlineData("text/json", false)]
    [InlineData(null, false)]
    public void Json_has_several_names(string? mime, bool isJson) => Assert.Equal(isJson, ApiClient.IsJsonMime(mime));

    /// <summary>Lets the server answer one request and the client take the answer.</summary>
    private Promise<T> Answered<T>(Promise<T> asked, int status, string answer, params (string Name, string Value)[] headers)
    {
        // Failures that a test expects get an empty handler here; the test reads them from Error
        // afterwards.
        asked.Catch(static _ => { });
        // Blocks until a request arrives, so a call that sends nothing must not be passed in.
        var context = server.GetContext();
        using (var body = new StreamReader(context.Request.InputStream))
            received.Add($"{context.Request.HttpMethod} {context.Request.RawUrl} {context.Request.Headers["Cookie"]} {context.Request.Headers["X-nonce"]} {body.ReadToEnd()}");
        context.Response.StatusCode = status;
        foreach (var (name, value) in headers)
            context.Response.AddHeader(name, value);
        context.Response.Close(Encoding.UTF8.GetBytes(answer), willBlock: true);
        // The client receives the answer outside the frame loop: first wait until something has
        // come in, then let one frame hand it to the promise.
        Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
        host.Frame();
        Assert.False(asked.IsPending);
        return asked;
    }
}
