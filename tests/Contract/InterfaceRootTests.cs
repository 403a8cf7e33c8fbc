/*
 * Asks for a report of unknown kind and checks that this takes two requests: one for __typename
 * alone, then one for the fields of the class it named. A listener in the same process answers in
 * the background while the test runs frames, because the client moves on to the second question in
 * a frame.
 */
using System.IO;
using System.Net;
using System.Text;
using DODezade.Generated.GraphQL;
using RADadedudev;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Engine;

namespace Velmora.Tests.Contract;

public sealed class InterfaceRootTests
{
    [Fact]
    public void The_server_names_the_kind_of_a_report_before_the_report_is_asked_for()
    {
        using var host = new Host(new ManualTime(DateTimeOffset.UnixEpoch.AddYears(60)), dataFolder: null);
        using var server = new HttpListener();
        var node = new Node("scheduler");
        node.Add<GameHelper>().frameworkConfig = new ConfigGraphQL();
        node.EnterScene(Scenes.Lasting);
        GraphQLBackendSetup.Initialise(GameHelper.instance, typeof(OwnPlayer));
        var address = $"http://127.0.0.1:{FreePort.Find()}/";
        server.Prefixes.Add(address);
        server.Start();
        GraphQLRequest.SetTokens(address, "a");
        var questions = new List<string>();
        // Started before anything is asked; it runs up to its first await and then goes on beside
        // the test.
        _ = AnswerWith("""{"__typename":"SettlingReport"}""", """{"id":5,"mapId":9}""");

        var asked = ReportInterface.PromiseGetByReport(5, "|key");
        // Two answers need several rounds of waiting and one frame each. The limit of 20 ends the
        // loop if the promise never settles.
        for (var frame = 0; frame < 20 && asked.IsPending; frame++)
        {
            Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
            host.Frame();
        }

        Assert.Equal(9, Assert.IsType<SettlingReport>(asked.Value).mapId);
        // The pipe in the key also separates the parts of a request path, so this shows that it
        // survives inside an argument.
        Assert.Contains("""report( id: 5,  authKey: \"|key\") { __typename}""", questions[0]);
        Assert.Contains("{ ... on SettlingReport{id,time,readStatus,title,ownerId,sourceVillage{", questions[1]);

        async System.Threading.Tasks.Task AnswerWith(params string[] values)
        {
            foreach (var value in values)
            {
                var context = await server.GetContextAsync().ConfigureAwait(false);
                var question = await new StreamReader(context.Request.InputStream).ReadToEndAsync().ConfigureAwait(false);
                questions.Add(question);
                // The client expects its answer under the alias it chose, so the alias is cut out
                // of the question, from the prefix up to the first colon.
                var alias = question[question.IndexOf(GraphQLRequest.RequestedObjectPrefix, StringComparison.Ordinal)..].Split(':')[0];
                context.Response.Close(Encoding.UTF8.GetBytes($$$"""{"data":{"{{{alias}}}":{{{value}}}}}"""), willBlock: true);
            }
        }
    }
}
