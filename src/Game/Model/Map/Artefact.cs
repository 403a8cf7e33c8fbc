using DODezade.GraphQL.DTO;
using DODezade.Interfaces;
using Velmora.Contract;

namespace DODezade.Generated.GraphQL;

public partial class Artefact : ITimedUpdater
{
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string effectDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>From the current village; whoever shows it sets it.</summary>
    [ObservableValue] public float distance { get; set => Set(ref field, value); }

    /// <summary>The kind that it looks like: those of a fool all look alike.</summary>
    [ObservableValue] public Type iconType { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(symbol)); } }

    [ObservableValue]
    public string symbol => iconType switch
    {
        Type.Fool => "carnival-mask",
        Type.WonderWorldConstructionPlan => "scroll-unfurled",
        Type.Architect => "stone-wall",
        Type.TitanBoots => "leather-boot",
        Type.EagleEyes => "eagle-head",
        Type.DietControl => "hot-meal",
        Type.TrainerTalent => "drum",
        Type.StorageMasterplan => "granary",
        Type.RivalsConfusion => "maze",
        _ => "gem-pendant",
    };

    [ObservableValue] public Type typeEnum { get; private set => Set(ref field, value); }

    [ObservableValue] public ArtefactLevel artefactLevel { get; private set => Set(ref field, value); }

    /// <summary>It begins to work by itself.</summary>
    [ObservableValue] public bool isResting { get; private set => Set(ref field, value); }

    /// <summary>It rests for a day wherever it comes to. One that doesn't work after that waits for a larger treasury.</summary>
    public int GetRequiredUpdateTime() => !isActive && timeOfActivation > GameHelper.GetTimestamp() ? timeOfActivation : 0;

    // The bonus has two decimals. It is rounded in the answer, or the artefact would differ from each further one.
    public override bool CopyValuesFromDTO(ServerRecord newValues, int queryType, bool beSilent, sbyte[]? fields = null) =>
        base.CopyValuesFromDTO(Rounded(newValues)!, queryType, beSilent, fields);

    public override bool EqualToDTO(ServerRecord? dtoValue, int queryType) => base.EqualToDTO(Rounded(dtoValue), queryType);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        (nameDecoded, effectDecoded) = (name.DecodeBrowserLine(), effect.DecodeBrowserHtmlString());
        typeEnum = (Type)type;
        iconType = isFool ? Type.Fool : typeEnum;
        isResting = GetRequiredUpdateTime() > 0;
        artefactLevel = isUnique ? ArtefactLevel.Unique : (ArtefactLevel)requiredLevel;
    }

    private static ServerRecord? Rounded(ServerRecord? record)
    {
        if (record is ArtefactDTO { artefactBonus: { } bonus } artefact)
            artefact.artefactBonus = (float)(Math.Round((double)bonus * 100) / 100);
        return record;
    }
}
