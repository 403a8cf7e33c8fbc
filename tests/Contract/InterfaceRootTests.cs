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
        Log.Output = null;
        var node = new Node("scheduler");
        node.Add<GameHelper>().frameworkConfig = new ConfigGraphQL();
        node.EnterScene(Scenes.Lasting);
        GraphQLBackendSetup.Initialise(GameHelper.instance, typeof(OwnPlayer));
        var address = $"http://127.0.0.1:{FreePort.Find()}/";
        server.Prefixes.Add(address);
        server.Start();
        GraphQLRequest.SetTokens(address, "a");

        var asked = ReportInterface.PromiseGetByReport(5, "|key");
        Assert.Contains("""report( id: 5,  authKey: \"|key\") { __typename}""", Answer("""{"__typename":"SettlingReport"}"""));
        host.Frame();
        Assert.Contains("{ id,time,readStatus,title,ownerId,sourceVillage{", Answer("""{"id":5,"mapId":9}"""));

        Assert.Equal(9, Assert.IsType<SettlingReport>(asked.Value).mapId);

        string Answer(string value)
        {
            var context = server.GetContext();
            var question = new StreamReader(context.Request.InputStream).ReadToEnd();
            var alias = question[question.IndexOf("requestedObject_", StringComparison.Ordinal)..question.IndexOf(':', question.IndexOf("requestedObject_", StringComparison.Ordinal))];
            context.Response.Close(Encoding.UTF8.GetBytes($$$"""{"data":{"{{{alias}}}":{{{value}}}}}"""), willBlock: true);
            for (var frame = 0; frame < 2; frame++)
            {
                Assert.True(Outside.Wait(TimeSpan.FromSeconds(10)));
                host.Frame();
            }

            return question;
        }
    }
}
