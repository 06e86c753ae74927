/*
 * Keeps a contest's strip in step with its rules while a level is on screen. The constructor
 * follows the contest's table and its offer, and when either has changed, SetMyPopup removes the
 * old content and builds one of three: the contestants' cards, an invitation, or a single button
 * for a result or a missed contest. Starting from the invitation creates the group, which the same
 * follower then notices and shows as cards.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The strip below the level's panel for a contest of five players. It shows all five, or a button that starts the contest or opens the
/// result.
/// </summary>
public sealed class Vexo_CommonEventSidePanel : LevelStrip
{
    /// <summary>
    /// Halfway down the space for content: (96 + 350) / 2 = 223.
    /// </summary>
    private const float Middle = 223;

    /// <summary>Null while the strip shows the five players.</summary>
    public TextButton? StartButton { get; private set; }

    private readonly Vexo_CommonEventStartCheck contest;
    private readonly Ui ui;
    private Node? content;

    public Vexo_CommonEventSidePanel(Vexo_CommonEventStartCheck contest)
        : base(contest.Ui, $"races/Strip{contest.Look.Id}", contest.Shown.Title, contest.Look.StripTheme)
    {
        this.contest = contest;
        ui = contest.Ui;
        contest.PushUser();
        Standings? shownTable = null;
        var wasOffered = false;
        // The locals above hold what was last drawn, so an unchanged table costs no rebuild. The
        // check for null content forces the first build, even if there is no table and no offer.
        ui.Follow(this, () =>
        {
            var table = contest.Rules.Table;
            var isOffered = contest.Rules.IsOffered;
            var isSameTable = table is null ? shownTable is null : table.LooksLike(shownTable);
            if (content is not null && isSameTable && isOffered == wasOffered) return;
            // Compares the groups by their start, so a changed score redraws the cards without the
            // entrance. The first build with a running group counts as new, because nothing has
            // been shown before.
            var isNew = table?.StartDate != shownTable?.StartDate;
            shownTable = table;
            wasOffered = isOffered;
            SetMyPopup(table, isNew);
        });
    }

    private void SetMyPopup(Standings? table, bool isNew)
    {
        content?.Remove();
        content = Panel.Add(new Node());
        // Cleared first, because the cards return early and must not leave a removed button here.
        StartButton = null;
        if (table is { IsEventFinished: false, Prize.Count: 0 })
        {
            foreach (var (slot, row) in table.Rows.Index()) AddContestant(content, slot, row, isNew);
            return;
        }

        // From here on the table is missing, finished or has a prize.
        var emblem = table is { Prize.Count: > 0 }
            ? new PlaceGift(ui, table.Player.Rank, 220)
            : contest.Look.Emblem?.Invoke() ?? ui.Picture(contest.Look.Token, 210);
        content.Add(emblem).Place = new(table is null ? 176 : 250, Middle);
        if (table is null && contest.Rules.IsOffered)
        {
            Invite(content);
            return;
        }

        // Null means here that the contest is no longer offered, as an open offer has already
        // returned with the invitation. The last case is a finished table without a prize.
        var word = table switch
        {
            null => "Time/Finished",
            { Prize.Count: > 0 } => "Claim",
            _ => "Button/Continue",
        };
        StartButton = content.Add(ui.Button(ui.Texts[word], () => contest.Shown.UnlockedBtnClick(), Tint.Green, 420));
        StartButton.Place = new(700, Middle);
    }

    private void Invite(Node holder)
    {
        // The quote takes the upper part, so the gifts and the button move down by 25, from 223 to
        // 248.
        var buttonY = Middle;
        if (contest.Look.StripQuote is { } words)
        {
            var quote = holder.Add(ui.Heading(words, 44, contest.Look.StripTheme));
            quote.Pivot = new(0, 0.5f);
            quote.Place = new(336, 146);
            quote.SingleLineWidth = 610;
            quote.Align = Align.Left;
            buttonY = Middle + 25;
        }

        foreach (var (rank, x, size) in (ReadOnlySpan<(int, float, float)>)[(1, 378, 112), (2, 482, 98), (3, 574, 90)])
            if (contest.Rules.RewardsOf(rank).Count > 0) holder.Add(new PlaceGift(ui, rank, size)).Place = new(x, buttonY - 8);

        StartButton = holder.Add(contest.StartButton(StartButtonClick, 330));
        StartButton.Place = new(796, buttonY);
    }

    /// <summary>
    /// The page opens after the start reward, unless this strip has gone by then.
    /// </summary>
    private void StartButtonClick() => contest.StartThisEvent(this, pause: 0.4);

    private void AddContestant(Node holder, int slot, IContestRow row, bool isAnimated)
    {
        var card = holder.Add(ui.Picture(row.IsPlayer ? "races/StripPlaceOwn" : "races/StripPlace"));
        // Five cards have their centres from x 124 to 876, 188 apart.
        card.Place = new(124 + slot * 188, Middle);
        card.Add(contest.Community.FaceButton(row, row.IsPlayer, 116)).Place = new(90, 74);

        var name = card.Add(ui.OneLine(row.IsPlayer ? ui.Texts["You"] : row.DisplayName, TypeSize.Tiny));
        name.Place = new(90, 156);
        name.Width = 156;

        var scoreBox = new Row(0) { Size = new(152, 52), Corner = 26, Fill = Colour.Of("#fbe6c8"), Border = Colour.Of("#e6bd86") };
        card.Add(scoreBox).Place = new(90, 204);
        var score = card.Add(ui.OneLine(
            contest.Look.Score?.Invoke(row) ?? Words.Join(Words.Icon(ui.Art[contest.Look.Token]), $" {row.Gain}"), TypeSize.Tiny + 4));
        score.Place = new(90, 204);
        score.Width = 140;

        // Requires a point, so that nobody has a medal for a place held with a score of 0.
        var medal = row is { Rank: >= 1 and <= 3, Gain: > 0 } ? card.Add(ui.Picture($"ui/Medal{row.Rank}", 72)) : null;
        medal?.Place = new(22, 26);

        // The cards start 0.06 seconds apart. The fifth starts at 0.25 + 4 * 0.06 = 0.49 and is
        // full-grown at 0.74, just before the medals appear at 0.75.
        if (!isAnimated) return;
        card.Scale = 0;
        card.Begin().Wait(0.25 + slot * 0.06).Then().Grow(1, 0.25, AutoEase.BackOut);
        medal?.Scale = 0;
        medal?.Begin().Wait(0.75).Then().Grow(1, 0.25, AutoEase.BackOut);
    }
}
