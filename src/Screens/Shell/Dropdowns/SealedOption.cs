using DODezade.UIComponents.Popups.DropdownList;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Shell;

/// <summary>Something to choose that has a seal, the same as wherever else it is shown.</summary>
public sealed class SealedOption(int value, string titleTranslateKey, int iconIndex, int rightSideIconIndex = 0, string? rightSideText = null)
    : DropdownOption(value, titleTranslateKey, iconIndex, rightSideIconIndex: rightSideIconIndex, rightSideText: rightSideText)
{
    [ObservableValue] public required string symbol { get; init; }

    [ObservableValue] public required SealKind kind { get; init; }

    [ObservableValue] public Result result { get; init; }
}
