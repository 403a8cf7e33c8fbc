using CommunityToolkit.Mvvm.ComponentModel;

namespace Velmora.Tests.Benchmarks;

/// <summary>What setting an observed property costs, beside the same in a common library.</summary>
internal static class ObservableBenchmarks
{
    private const int Times = 20_000_000;
    private static int heard;

    public static void Run()
    {
        foreach (var observers in new[] { 0, 1, 10 })
        {
            var model = new Model();
            var viewModel = new Velmora.Engine.Node("node").Add<Screen>();
            var baseline = new Baseline();
            for (var i = 0; i < observers; i++)
            {
                var listener = new Listener();
                model.ObservePropertyByName("amount", listener.Hear);
                viewModel.ObservePropertyByName("amount", listener.Hear);
                baseline.PropertyChanged += listener.HearByName;
            }

            Measure.Run($"model object, {observers} observers", Times, times =>
            {
                for (var i = 1; i <= times; i++)
                    model.amount = i;
            });
            Measure.Run($"view model, {observers} observers", Times, times =>
            {
                for (var i = 1; i <= times; i++)
                    viewModel.amount = i;
            });
            Measure.Run($"CommunityToolkit.Mvvm, {observers} observers", Times, times =>
            {
                for (var i = 1; i <= times; i++)
                    baseline.Amount = i;
            });
        }
    }

    private sealed class Listener
    {
        public void Hear() => heard++;

        public void HearByName(object? sender, System.ComponentModel.PropertyChangedEventArgs change)
        {
            if (change.PropertyName == "Amount")
                heard++;
        }
    }

    private sealed class Model : ObservableModel
    {
        [ObservableValue] public int amount { get; set => Set(ref field, value); }
    }

    private sealed class Screen : ViewModel
    {
        [ObservableValue] public int amount { get; set => Set(ref field, value); }
    }

    private sealed class Baseline : ObservableObject
    {
        public int Amount { get; set => SetProperty(ref field, value); }
    }
}
