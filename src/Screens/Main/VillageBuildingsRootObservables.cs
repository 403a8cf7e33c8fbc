/*
 * Keeps the academy and the smithy of the current village for whatever observes them. Each time it
 * is enabled, it hands CurrentVillageChanged to the village change service, and that method looks
 * both up again by the village's id.
 */
using DODezade.Utilities;

namespace DODezade.MainUI;

/// <summary>The buildings of the current village in which units are researched.</summary>
public class VillageBuildingsRootObservables : VDMViewModel
{
    [ObservableValue] public Academy? academy { get; private set => Set(ref field, value); }

    [ObservableValue] public Smithy? smithy { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        smithy = Smithy.GetFromOwnVillageSmithy(village.id);
        academy = Academy.GetFromOwnVillageAcademy(village.id);
    }
}
