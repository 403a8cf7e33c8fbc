/*
 * Measures a full kit window in two conditions: while its page scrolls in every frame, and while
 * it is left alone. Run builds the window once in an open program, lets it settle, and then takes
 * the moving frame, the number of idle frames drawn and the time of an idle frame, in that order.
 * The scrolling comes first, so the idle part has to wait until it has died down.
 */
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Benchmarks;

/// <summary>A window full of controls: while its page moves, and while nothing does.</summary>
internal static class KitBenchmark
{
    /// <summary>
    /// The Repeat makes 30 blocks of four parts each, two rows of controls, a list row and an
    /// input. The names in braces must exist on KitSample.
    /// </summary>
    private const string View = """
        <View controller="KitSample">
          <Window title="Barracks" second="Level 8" seal="barracks-tent" onClose="{Close()}">
            <Tabs chosen="{both:tab}"> <Tab icon="symbols/flat-hammer" text="Upgrade" /> <Tab icon="symbols/spears" text="Train" badge="2" /> </Tabs>
            <Page>
              <Repeat count="30">
                <Column gap="12">
                  <Row gap="6">
                    <StockCell type="wood" value="42180" capacity="80000" />
                    <StockCell type="clay" value="18905" capacity="80000" />
                    <StockCell type="iron" value="77400" capacity="80000" />
                  </Row>
                  <ListRow onClick="{Press()}">
                    <Seal symbol="barracks-tent" level="8" />
                    <Titles title="Barracks" second="Level 9" />
                    <Button kind="gold" small="true" text="Finish" price="2" onClick="{Press()}" />
                  </ListRow>
                  <Row gap="10">
                    <Button kind="main" icon="glyphs/plus" text="Train" grow="1" onClick="{Press()}" />
                    <Switch isOn="{both:isOn}" />
                    <Amount type="crop" value="2400" enough="false" />
                    <Chip icon="glyphs/check" text="Ready" meaning="good" />
                  </Row>
                  <Input text="{both:name}" />
                </Column>
              </Repeat>
            </Page>
            <ActionBar> <Button kind="main" text="Upgrade" grow="1" onClick="{Press()}" /> </ActionBar>
          </Window>
        </View>
        """;

    public static void Run()
    {
        ScrollView? page = null;
        using var program = new OpenProgram(scene =>
        {
            var canvas = new Node("canvas");
            canvas.Add<GameHelper>().frameworkConfig = new();
            canvas.Add<Canvas>();
            canvas.EnterScene(scene);
            // The loader finds the kit's classes once their assembly is there.
            KitScreens.Names.ToString();
            page = ViewLibrary.MakeFrom(View, canvas).GetInChildren<ScrollView>().First();
        });
        // Frames for the opening itself, kept out of the measurement.
        for (var i = 0; i < 60; i++)
            program.Frame();
        // way grows over all the calls, so the page moves by 7 in each frame and starts over near
        // the top once it reaches 6000.
        var (way, drawn) = (0, 0);
        Measure.Tell("kit: one frame of a full window whose page moves", $"{Measure.Milliseconds(300, () =>
        {
            page!.Scrolled = ++way * 7 % 6000;
            program.Frame();
        }):0.00} ms");
        // Lets what the scrolling started come to rest; otherwise its last frames would count as
        // idle ones.
        for (var i = 0; i < 120; i++)
            program.Frame();
        // Frame tells whether it drew. 600 frames stand for ten seconds at 60 a second, and a
        // drawn count of 0 means that an idle window draws nothing.
        for (var i = 0; i < 600; i++)
            drawn += program.Frame() ? 1 : 0;
        Measure.Tell("kit: frames drawn in ten seconds when nothing moves", $"{drawn}");
        Measure.Tell("kit: a frame when nothing moves", $"{Measure.Milliseconds(300, () => program.Frame()) * 1000:0.0} µs");
    }
}
