/*
 * Puts medal views into a text in place of signs such as [#5], using medals that arrive
 * asynchronously. TextFilterBBCodes calls FetchAsync; an answer fills the alliance and player
 * fields and runs the callback, which filters the text again. On that pass
 * ReplaceTextWithLineBreak walks the medals, and Insert splits the part that holds a medal's sign.
 * Until an answer is there both fields are null, so the signs stay as typed.
 */
using System.Globalization;
using DODezade.UIComponents;
using Velmora.Screens.Texts;

namespace DODezade.BBCodes;

/// <summary>The medals of whoever wrote the text, each once: <c>[#5]</c> of this world, <c>[#g5]</c> for life.</summary>
public sealed class BBCodeMedals : IBBCode
{
    private Alliance? alliance;
    private Player? player;

    public bool BreaksText => true;

    public string Wrap(string text) => $"[#{text}]";

    public TextPart Replace(string text) => throw new NotImplementedException();

    /// <summary>Asks for the medals of the alliance and of the player whose ids are not 0.</summary>
    public void FetchAsync(int allianceId, int playerId, Action afterFetch)
    {
        if (allianceId != 0)
            Alliance.PromiseGet(allianceId).Then(answer => Take(answer, null)).Done();
        if (playerId != 0)
            Player.PromiseGet(playerId).Then(answer => Take(null, answer)).Done();

        void Take(Alliance? newAlliance, Player? newPlayer)
        {
            (alliance, player) = (newAlliance, newPlayer);
            // Runs after the fields are set, because the callback cuts the text again and reads
            // them through ReplaceTextWithLineBreak.
            afterFetch();
        }
    }

    public void ReplaceTextWithLineBreak(List<TextPart> parts)
    {
        foreach (var medal in alliance?.medals ?? [])
            Insert(parts, "", medal.id, () => MakeView<InjectableAllianceMedal>("alliance-medal", view => view.allianceMedal = medal));
        foreach (var medal in player?.profile?.medalsGameworld ?? [])
            Insert(parts, "", medal.id, () => MakeView<InjectableMedalGameworld>("world-medal", view => view.medalGameworld = medal));
        foreach (var medal in player?.profile?.medalsLifetime ?? [])
            Insert(parts, "g", medal.id, () => MakeView<RevaziMedalController>("lifetime-medal", view => view.Setup(medal)));
    }

    private static Node MakeView<T>(string name, Action<T> setup) where T : Component => TextViews.Make(name, view => setup(view.Get<T>()!))!;

    private static void Insert(List<TextPart> parts, string kind, int id, Func<Node> makeView)
    {
        // The closing bracket belongs to the token, so [#5] is not found inside [#55].
        var token = string.Create(CultureInfo.InvariantCulture, $"[#{kind}{id}]");
        var at = parts.FindIndex(part => part.StringValue?.Contains(token, StringComparison.Ordinal) == true);
        if (at < 0)
            return;
        var text = parts[at].StringValue!;
        var start = text.IndexOf(token, StringComparison.Ordinal);
        TextPart[] pieces = [new(text[..start]), new(makeView()), new(text[(start + token.Length)..])];
        parts.RemoveAt(at);
        // For id 5, "Hi [#5]" gives "Hi ", the view and an empty rest, which is dropped. The view
        // passes, as its StringValue is null and not empty.
        parts.InsertRange(at, pieces.Where(static piece => piece.StringValue != ""));
    }
}
