using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Contract;
using Velmora.Framework;
using Velmora.Game.Model;

namespace DODezade.Generated.GraphQL;

/// <summary>What all reports have. One of a kind that this client doesn't know is shown by the server's own title.</summary>
public partial class ReportInterface
{
    /// <summary>The number of its picture.</summary>
    [ObservableValue] public int iconIndex { get; set => Set(ref field, value); }

    [ObservableValue] public ReportType reportType { get; set => Set(ref field, value); }

    [ObservableValue] public ReadStatus? readStatusEnum { get; set => Set(ref field, value); }

    [ObservableValue]
    public string? translatedTitle => WriteTitle(static place => PlayerMadeText.Literal(place?.name));

    /// <summary>The same as a line of a list.</summary>
    [ObservableValue]
    public string? shownTitle => WriteTitle(static place => PlayerMadeText.Literal(place?.shownName ?? place?.name));

    /// <summary>Ticked in a list.</summary>
    [ObservableValue] public bool selected { get; set => Set(ref field, value); }

    [ObservableValue] public ReportTranslationInformation? translationInfo { get; set => Set(ref field, value); }

    /// <summary>As it is called now: a report that is known already hears nothing of a new name.</summary>
    protected virtual string? VillageInTitle => translationInfo?.villageName;

    /// <summary>The title with its places as the caller writes them.</summary>
    public string WriteTitle(Func<ReportVillageInformation?, string?> write) => translationInfo is { translateKey: { } key } info
        ? Translate.DoTranslate("berichte." + key, new Dictionary<string, string?>
        {
            ["NAME"] = write(info.nameInfo),
            ["NAME1"] = write(info.name1Info),
            ["NAME2"] = write(info.name2Info),
            ["X"] = info.coordX,
            ["Y"] = info.coordY,
            ["VILLAGE_NAME"] = PlayerMadeText.Literal(VillageInTitle),
        })
        : title.DecodeBrowserHtmlString();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        readStatusEnum = (ReadStatus)readStatus.GetValueOrDefault();
        reportType = Enum.TryParse<ReportType>(GetType().Name, out var kind) ? kind : ReportType.DefaultReport;

        var info = translationInfo = new() { nameInfo = new(), name1Info = new(), name2Info = new() };
        info.translateKey = DescribeTitle(info);
        TellTitle();
    }

    /// <summary>Lists bring the same reports again and again. One that says nothing new is left alone, and so is whoever reads it.</summary>
    public override bool CopyValuesFromDTO(ServerRecord newValues, int queryType, bool beSilent, sbyte[]? fields = null)
    {
        if (!isFilled || !isKnown || !EqualToDTO(newValues, queryType))
            return base.CopyValuesFromDTO(newValues, queryType, beSilent, fields);
        Stamp(queryType);
        return false;
    }

    /// <summary>A village in it may be called otherwise by now.</summary>
    internal void TellTitle()
    {
        NotifyObservers(nameof(translatedTitle));
        NotifyObservers(nameof(shownTitle));
    }

    /// <summary>Names a side of the report: its village, or the oasis where it has none. Without either, a list shows the player.</summary>
    public void ExtractReportParticipantName(ReportParticipant reportParticipant, ReportVillageInformation infoObject)
    {
        if (reportParticipant.village is { } home)
        {
            ExtractReportParticipantName(home, infoObject);
            return;
        }

        if (reportParticipant.freeOasis is { } free)
            Name(free, "karte.freie_oase", "reports_freeOasis", infoObject);
        if (reportParticipant.occupiedOasis is { } occupied)
            Name(occupied, "karte.besetztes_tal", "reports_takenOasis", infoObject);
        if (infoObject.id != 0)
            reportParticipant.ShowAs(infoObject);
        else // His village is gone, or the reader is not to know it.
            infoObject.shownName = reportParticipant.anonymous ? Translate.DoTranslate("reports_unknownPlayer") : reportParticipant.playerName.DecodeBrowserName();
    }

    public void ExtractReportParticipantName(Village vill, ReportVillageInformation infoObject)
    {
        infoObject.id = vill.id;
        infoObject.name = vill.nameDecoded;
        infoObject.village = vill;
        infoObject.mapId = vill.mapId;
    }

    /// <summary>Fills in what the title of this kind names, and tells which sentence it is.</summary>
    protected virtual string? DescribeTitle(ReportTranslationInformation info) => null;

    /// <summary>For the titles that say who did something to whom.</summary>
    protected void NameBoth(ReportTranslationInformation info, ReportParticipant? from, ReportParticipant? to)
    {
        ExtractReportParticipantName(Sent(from), info.name1Info!);
        ExtractReportParticipantName(Sent(to), info.name2Info!);
    }

    /// <summary>What every report of a kind has; without it there is no title.</summary>
    protected T Sent<T>(T? part) where T : class => part ?? throw new InvalidOperationException($"Report {id} came without its {typeof(T).Name}.");

    /// <param name="keyInSentence">A title names it in the middle of a sentence.</param>
    private static void Name(OasisInterface oasis, string key, string keyInSentence, ReportVillageInformation infoObject)
    {
        infoObject.name = string.Format(CultureInfo.InvariantCulture, "{0} {1} | {2}", Translate.DoTranslate(key), oasis.x, oasis.y);
        infoObject.shownName = Translate.DoTranslate(keyInSentence) + " " + WrittenPlace.Write(oasis.x, oasis.y);
        infoObject.id = oasis.id;
        infoObject.mapId = MapIdUtility.CoordinatesToId((oasis.x, oasis.y));
    }
}
