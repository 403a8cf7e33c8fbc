/*
 * Keeps the list of waves in sendTroopInfo, which must be set before a wave is added or copied.
 * The waves share the troops at home, so a change to the list is followed by
 * CalculateRemainingUnits, which works out what a wave may still take. AddNewWave and EditWave
 * meet in OpenWave, which leads to the choice of units, while CopyLastWave and DeleteWave only
 * refresh the checkout.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldShop;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.RallyPoint;

// Several groups that leave one after the other.
public partial class SendTroopsMainController
{
    [UICallable]
    public void AddNewWave()
    {
        if (!MayAddWave())
            return;
        var selection = MakeSelection();
        CalculateRemainingUnits(selection);
        if (selection.GetFirstAvailableUnit() is null)
        {
            Toasts.Warning("rallyPoint_sendTroops_noTroopsAvailable");
            return;
        }

        // The wave joins the list before anyone is chosen for it. The Add mark lets
        // GoBackFromUnitSelectionPage delete it again, until Checkout clears the mark.
        sendTroopInfo!.waves!.Add(new(selection));
        OpenWave(sendTroopInfo.waves.Count - 1, SendTroopInfo.WaveEditType.Add);
    }

    /// <summary>The same troops once more, with the same aims; the server refuses what is not at home.</summary>
    [UICallable]
    public void CopyLastWave()
    {
        if (!MayAddWave())
            return;
        var last = sendTroopInfo!.waves![^1];
        var copy = MakeSelection();
        foreach (var unit in last.selectableAmounts.selectableUnits)
        {
            copy.SetAvailableAmount(unit.info!.tid, unit.info.amount);
            copy.SetUnitSelectedAmount(unit.info.tid, unit.selectedAmount);
        }

        sendTroopInfo.waves.Add(new(copy) { selectedKata = last.selectedKata, selectedKata2 = last.selectedKata2, scoutingTarget = last.scoutingTarget });
        sendTroopInfo.lastEditedWaveIndex = sendTroopInfo.waves.Count - 1;
        // The copy must be in the list by now, or the sum would leave out its troops.
        CalculateRemainingUnits(copy);
        troopsCheckout.PrepareView();
        ShowLastWave();
    }

    [UICallable]
    public void EditWave(int index) => OpenWave(index, SendTroopInfo.WaveEditType.Edit);

    [UICallable]
    public void DeleteWave(int index)
    {
        // One wave has to stay, so that waves[^1] below finds something.
        if (sendTroopInfo?.waves is not { Count: > 1 } waves || index < 0 || index >= waves.Count)
            return;
        waves.RemoveAt(index);
        (sendTroopInfo.lastEditedWaveIndex, sendTroopInfo.waveEditType) = (0, SendTroopInfo.WaveEditType.None);
        Toasts.Success("rallyPoint_sendTroops_WaveRemoved");
        // The deleted wave's troops are free again. The last wave learns of it here, another one
        // when it is opened.
        CalculateRemainingUnits(waves[^1].selectableAmounts);
        troopsCheckout.PrepareView();
    }

    /// <summary>With the buttons for one more below it.</summary>
    private void ShowLastWave()
    {
        if (troopsCheckout.Node.GetInChildren<ScrollView>().FirstOrDefault() is { } page)
            page.Position = 0;
    }

    private bool MayAddWave()
    {
        var hasBuilder = OwnVillage.GetCurrent()?.waveBuilderIsActivated == true;
        if (sendTroopInfo!.waves!.Count < GoldLimits.MostWaves(hasBuilder))
            return true;
        Toasts.Warning("rallyPoint_sendTroops_maxWaves");
        if (!hasBuilder)
            Opener.ShowWaveBuilder();
        return false;
    }

    private void OpenWave(int index, SendTroopInfo.WaveEditType type)
    {
        if (sendTroopInfo?.waves is not { } waves || index < 0 || index >= waves.Count)
            return;
        CalculateRemainingUnits(waves[index].selectableAmounts);
        (sendTroopInfo.lastEditedWaveIndex, sendTroopInfo.waveEditType) = (index, type);
        ShowTroopSelectionWithPreselectedTroops();
    }

    // A wave can have what the others leave at home.
    private void CalculateRemainingUnits(SelectableAmounts selection)
    {
        // These troops don't stand at home, so the amounts set by TakeFromElsewhere remain.
        if (sendTroopInfo!.attackType is AttackType.Forward or AttackType.SendHome)
            return;
        var home = MakeSelection();
        foreach (var unit in selection.selectableUnits)
        {
            // With 100 at home, 60 in another wave and 30 in this one, 10 are left and this wave
            // may hold 40. A selection that isn't in the list yet must have nothing selected, as
            // the sum doesn't count it.
            var left = home.GetUnitAvailableAmount(unit.info!.tid) - sendTroopInfo!.waves!.Sum(wave => wave.selectableAmounts.GetUnitSelectedAmount(unit.info.tid));
            unit.info.amount = left + unit.selectedAmount;
            unit.remainingAmount = left;
        }
    }
}
