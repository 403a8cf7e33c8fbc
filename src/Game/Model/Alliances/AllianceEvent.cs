using DODezade.Enums;
using Velmora.Game.Model;

namespace DODezade.Generated.GraphQL;

public partial class AllianceEvent
{
    [ObservableValue] public AllianceEventType typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public TopStatisticsType? statTypeEnum { get; set => Set(ref field, value); }

    /// <summary>The event as a sentence with links, in the language of the moment in which it came.</summary>
    [ObservableValue] public string? inlineableText { get; set => Set(ref field, value); }

    public string GenerateStringWithInlineReplacements() => AllianceEventSentence.Of(this);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (AllianceEventType)type;
        statTypeEnum = (TopStatisticsType?)statType;
        inlineableText = GenerateStringWithInlineReplacements();
    }
}
