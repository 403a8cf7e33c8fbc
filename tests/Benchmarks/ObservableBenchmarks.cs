/*
 * Sets an integer property twenty million times a round, on a plain model and on a view model that
 * sits in a node, with no, one and ten observers. Measure.Run tells time and memory of one set,
 * including the calls to the listeners.
 */
namespace Velmora.Tests.Benchmarks;

/// <summary>What setting an observed property costs.</summary>
internal static class ObservableBenchmarks
{
    private const int Times = 20_000_000;
    private static int heard;

    public static void Run()
    {
        foreach (var observers in new[] { 0, 1, 10 })
        {
            // New objects for each count, since observers are only ever added here.
            var model = new Model();
            var viewModel = new Velmora.Engine.Node("node").Add<Screen>();
            for (var i = 0; i < observers; i++)
            {
                var listener = new Listener();
                model.ObservePropertyByName("amount", listener.Hear);
                viewModel.ObservePropertyByName("amount", listener.Hear);
            }

            Measure.Run($"model object, {observers} observers", Times, times =>
            {
                // Counting from 1 makes each value differ from the one before, even from the
                // initial 0 and across calls, so no set meets an equal value.
                for (var i = 1; i <= times; i++)
                    model.amount = i;
            });
            Measure.Run($"view model, {observers} observers", Times, times =>
            {
                for (var i = 1; i <= times; i++)
                    viewModel.amount = i;
            });
        }
    }

    private sealed class Listener
    {
        public void Hear() => heard++;
    }

    private sealed class Model : ObservableModel
    {
        [ObservableValue] public int amount { get; set => Set(ref field, value); }
    }

    private sealed class Screen : ViewModel
    {
        [ObservableValue] public int amount { get; set => Set(ref field, value); }
    }
}
