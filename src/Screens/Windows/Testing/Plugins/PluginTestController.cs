using PluginFramework.Blueprints;

namespace PluginFramework.Core.Code;

/// <summary>A page with the buttons that try one plug-in module by hand.</summary>
public abstract class PluginTestController : ViewModel
{
    [ObservableValue] public IReadOnlyList<TestButton> buttons { get; protected init; } = [];

    protected static void Write(string line, LogElementController.LogLevel level = LogElementController.LogLevel.Info) =>
        GetInstanceOf<LogElementController>()?.WriteLog(line, level);

    protected static void WriteState(object? state) => Write($"State: {state}");

    protected static void WriteStart(string module, bool hasStarted)
    {
        if (hasStarted)
            Write($"{module} could be started.");
        else
            Write($"{module} could not be started.", LogElementController.LogLevel.Error);
    }

    /// <summary>Says in the log that it was pressed, then acts.</summary>
    /// <param name="text">On the button and in the log.</param>
    /// <param name="press">What it does.</param>
    /// <param name="details">What the log says after the text.</param>
    public sealed class TestButton(string text, Action press, Func<string>? details = null) : ObservableModel
    {
        [ObservableValue] public string text { get; } = text;

        /// <summary>Why it is off; empty when it isn't.</summary>
        [ObservableValue] public string reason { get; set => Set(ref field, value); } = "";

        [UICallable]
        public void Press()
        {
            Write($"Click: {text}{details?.Invoke()}");
            press();
        }
    }
}
