/*
 * Keeps a block's live data in step with the server and writes it into the shared cells. ShowCells
 * starts FetchFirst; OnFrame repeats it until data has come, and from then on calls Refresh. Both
 * run through Fetch, which guards the state flags and hands over to PerformCellsDataUpdate. That
 * compares hashes, lets TakeLiveData fill the cells and the shared signs, has the land redrawn
 * where needed and lifts the clouds. As containers are pooled, an answer is checked against the
 * use it was asked for before it changes the block.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Map;

namespace DODezade.Map;

// What the server tells of the block: villages and oases, which everybody sees, and the player's own signs.
public sealed partial class MapBlockContainer
{
    private const float CloudOpacity = 0.3f;
    private const float CloudSeconds = 0.7f;
    private const float SecondsBetweenClouds = 0.05f;
    private const double SecondsUntilTryingAgain = 15;

    private Sequence? cloudsAnimation;
    private bool cloudAnimationPlayedOnce;

    /// <summary>
    /// Lifts the clouds one after another the first time; later calls, which come with each update,
    /// just clear them. StopCloudAnimation makes the next call play it anew.
    /// </summary>
    public void PlayCloudAnimation()
    {
        if (cloudAnimationPlayedOnce)
        {
            SetCloudsAlpha(0);
            return;
        }

        SetCloudsAlpha(CloudOpacity);
        cloudsAnimation = new();
        for (var i = 0; i < MapClouds.Count; i++)
        {
            // A for loop has one variable for all its turns: a lambda with i itself would later
            // read MapClouds.Count, beyond the last cloud.
            var cloud = i;
            // The cloud with index 3 starts after 0.15 seconds and has gone at 0.85.
            cloudsAnimation.Insert(SecondsBetweenClouds * i, Tween.To(() => clouds![cloud], alpha => clouds![cloud] = alpha, 0, CloudSeconds));
        }

        cloudsAnimation.For(this);
        cloudAnimationPlayedOnce = true;
    }

    /// <summary>
    /// HideCells calls this, so that a running animation stops writing into the clouds and the
    /// container is covered again for its next block.
    /// </summary>
    public void StopCloudAnimation()
    {
        cloudAnimationPlayedOnce = false;
        cloudsAnimation?.Kill();
        cloudsAnimation = null;
        SetCloudsAlpha(CloudOpacity);
    }

    public void SetCloudsAlpha(float alphaValue)
    {
        for (var i = 0; i < MapClouds.Count; i++)
            clouds![i] = alphaValue;
    }

    private async Promise FetchFirst()
    {
        var (x, y) = CellsStartXY;
        mapBlockData = Fetcher.GetCellBlock(x, y, BlockSizeForWebRequest, BlockSizeForWebRequest, forceRefresh: false);
        var infos = mapBlockData.GraphQlObjectInfos;
        // Whoever comes back to a place he has seen finds no clouds.
        var isKnown = cloudAnimationPlayedOnce = infos.IsKnown((int)MapBlock.Query.All);
        SetCloudsAlpha(isKnown ? 0 : CloudOpacity);
        if (isKnown)
        {
            // What was learned long ago is looked at again now, and not after the usual time.
            var learned = Math.Max(infos.GetLastUpdateTime((int)MapBlock.Query.All), infos.GetLastUpdateTime((int)MapBlock.Query.Hash));
            // With 120 seconds between looks, data 50 seconds old is looked at again in 70, and
            // data 300 seconds old in the next frame.
            timeNextUpdate -= Math.Min(GameHelper.GetTimestamp() - learned, secondsForUpdate);
        }

        await Fetch(async () =>
        {
            // The coordinates were taken before the wait, so the hash is noted under the right
            // block even if this container has moved on. A known block keeps its noted hash, for
            // Refresh to compare with.
            var hashes = manager!.Knowledge.Hashes;
            var block = await Fetcher.GetPromiseCellBlock(x, y, BlockSizeForWebRequest, BlockSizeForWebRequest, forceRefresh: false);
            if (!isKnown)
                hashes[(x, y)] = block.hash;
        });
    }

    /// <summary>Villages are asked for again only when something about them has changed; the player's own signs each time.</summary>
    private Promise Refresh(bool isHashKnown) => Fetch(async () =>
    {
        // Taken before the first wait, since Init may give the container another block meanwhile.
        var ((x, y), size, use, hashes) = (CellsStartXY, BlockSizeForWebRequest, uses.Last, manager!.Knowledge.Hashes);
        if (!isHashKnown)
            await Fetcher.GetPromiseBlockHash(x, y, size, size, forceRefresh: true);
        // By now mapBlockData may be null or belong to another block.
        if (!use.IsLast)
            return;
        // A block without a noted hash counts as changed and is fetched whole.
        if (hashes.TryGetValue((x, y), out var known) && known == mapBlockData!.hash)
            await Fetcher.GetPromiseBlockPlayerData(x, y, size, size, forceRefresh: true);
        else
            hashes[(x, y)] = (await Fetcher.GetPromiseCellBlock(x, y, size, size, forceRefresh: true)).hash;
    });

    /// <summary>
    /// Runs a request for the current use and shows its result. A failure skips the showing, but
    /// the state is still tidied up, and the caller gets the exception.
    /// </summary>
    private async Promise Fetch(Func<Promise> ask)
    {
        var use = uses.Last;
        AreCellsDataUpdating = true;
        try
        {
            await ask();
            if (use.IsLast)
                PerformCellsDataUpdate();
        }
        finally
        {
            if (use.IsLast)
            {
                // CurrentVillageChanged sets the time to 0, but OnFrame moves it on while an
                // answer is awaited. An outdated block therefore gets 0 once more and is asked
                // again in the next frame.
                AreCellsDataUpdating = false;
                // Nobody can play on a map without villages.
                if (!IsInitialized)
                    timeNextUpdate = Math.Min(timeNextUpdate, Clock.GameTime + SecondsUntilTryingAgain);
                else if (isOutdated)
                    timeNextUpdate = 0;
                isOutdated = false;
            }
        }
    }

    private void PerformCellsDataUpdate()
    {
        if (mapBlockData is null)
            return;
        var hash = manager!.Knowledge.Hashes.GetValueOrDefault(CellsStartXY);
        var isNew = lastBlockHash != hash;
        lastBlockHash = hash;
        var hasOtherSigns = TakeLiveData(isNew);
        // A new hash redraws the neighbours too, while other signs alone concern this block.
        if (!IsInitialized || isNew)
            manager.ShowAround(BlockId);
        else if (hasOtherSigns)
            ShowAgain();
        // Set after TakeLiveData, which tells an open sheet of its cell regardless of changes as
        // long as this is false.
        IsInitialized = true;
        PlayCloudAnimation();
    }

    /// <summary>Writes it into the cells, which all blocks share; those beyond the block's own edge belong to others.</summary>
    private bool TakeLiveData(bool isNew = false)
    {
        // ToDictionary throws on a key that comes twice, so the first entry of a place wins.
        var villages = (mapBlockData!.villages ?? []).DistinctBy(static village => (village.x, village.y)).ToDictionary(static village => (village.x, village.y));
        var oases = (mapBlockData.oases ?? []).DistinctBy(static oasis => (oasis.x, oasis.y)).ToDictionary(static oasis => (oasis.x, oasis.y));
        var signs = (mapBlockData.playerData ?? []).DistinctBy(static data => data.cellId).ToDictionary(static data => data.cellId);
        var known = manager!.Knowledge.PlayerData;
        var hasOtherSigns = false;
        foreach (var cell in blockMapCells)
        {
            var old = (cell.typeEnum, cell.oasis?.id, cell.village?.id, cell.village?.player?.id);
            cell.oasis = oases.GetValueOrDefault((cell.x, cell.y));
            // Where both are reported for one cell, the oasis wins.
            cell.village = cell.oasis is null ? villages.GetValueOrDefault((cell.x, cell.y)) : null;
            cell.typeEnum = cell switch
            {
                { oasis: OccupiedOasis } => MapCell.Type.OccupiedOasis,
                { oasis: not null } => MapCell.Type.FreeOasis,
                { village: not null } => MapCell.Type.Village,
                _ => Fetcher.GetStaticType(cell),
            };
            cell.type = (int)cell.typeEnum;
            // In a free oasis the animals may be others now.
            if (!IsInitialized || old != (cell.typeEnum, cell.oasis?.id, cell.village?.id, cell.village?.player?.id) || (isNew && cell.oasis is FreeOasis))
                TellSheet(cell);

            var (before, now) = (known.GetValueOrDefault(cell.id), signs.GetValueOrDefault(cell.id));
            // Compared by object, not by content: a newly made object with equal data counts as
            // another sign.
            hasOtherSigns |= !ReferenceEquals(before, now);
            if (now is null)
                known.Remove(cell.id);
            else
                known[cell.id] = now;
        }

        ShowMovements(manager.Knowledge.IsZoomedOut);
        return hasOtherSigns;
    }

    /// <summary>It may have been opened before anybody knew who lives there.</summary>
    private static void TellSheet(MapCell cell)
    {
        if (StageServiceProvider.Get<IWindowsService>().InstantiatedWindows.GetValueOrDefault(DetailWindows.MapCellInfo) is MapCellInfoWindowController { IsRunning: true } sheet
            && ReferenceEquals(sheet.mapCellData, cell))
            sheet.SetMapCell(cell);
    }

    private void ShowMovements(bool isZoomedOut)
    {
        var shown = 0;
        foreach (var cell in blockMapCells)
        {
            if (MapCellRenderer.GetMovement(manager!.Knowledge.PlayerData.GetValueOrDefault(cell.id), isZoomedOut) is not { } sprite)
                continue;
            // Nodes are kept and used again, so one is added only when more signs are shown than
            // before.
            if (shown == movements.Count)
                movements.Add(new Node("movement", cellsContainer).Add<MapMovement>());
            movements[shown].Show(sprite);
            // Counted from the middle of the block: in one 10 cells wide the first column lies at
            // 0.5 - 5 = -4.5, before the sprite's own shift.
            movements[shown++].Node.Position = new(
                cell.x - CellsStartXY.X + 0.5f - (CellsInBlock.X / 2f) + sprite.Place.X, cell.y - CellsStartXY.Y + 0.5f - (CellsInBlock.Y / 2f) + sprite.Place.Y, 0);
        }

        // Nodes left over from an earlier showing would otherwise keep their old sign.
        for (; shown < movements.Count; shown++)
            movements[shown].Show(null);
    }
}
