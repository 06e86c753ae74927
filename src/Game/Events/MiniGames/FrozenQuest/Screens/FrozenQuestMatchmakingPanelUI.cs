/*
 * Stages the gathering before a round as one timed show. The constructor puts up the prize, the
 * player, the rivals and the counter, and gives each of them a cue with the second at which it
 * appears. The rivals, the rising count and its pulse share one start time and one delay, which
 * keeps them in step, so a change to either constant moves them together. A tap then opens the
 * main popup with its tutorial and closes this panel.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The players gather: first the back row, then left and right together, while the counter runs.</summary>
public sealed class FrozenQuestMatchmakingPanelUI : FrozenNightShow
{
    /// <summary>The time in seconds at which the first rival appears.</summary>
    private const double FirstRivalAt = 1;
    private const double delayBetweenProfilesShow = 0.13;
    /// <summary>
    /// The pairs also depend on this: the back row takes turns 0 to 5, and the pairs follow with
    /// turns 6 to 10.
    /// </summary>
    private const int RivalsInBackRow = 6;
    private const int numberOfScaleUps = 5;

    private static readonly Burst matchMakeParticle =
        RewardBursts.SplashParticale with { Count = 26, Distance = new(120, 340), Size = new(40, 80) };

    /// <summary>The pairs of rivals left and right of the player, at the same distance from the middle.</summary>
    private static readonly (float Distance, float Y, float Scale, int LeftRival, int RightRival)[] Pairs =
    [
        (345, 1338, 1.02f, 13, 16), (235, 1350, 1.02f, 14, 17), (122, 1360, 1.02f, 15, 18),
        (295, 1452, 1.12f, 2, 4), (165, 1472, 1.12f, 1, 3),
    ];

    public Label playersCountText { get; }

    public FrozenQuestMatchmakingPanelUI(FrozenQuestController screens)
        : base(screens, screens.Shown.Title, treasureSize: 540, floeSize: 1010)
    {
        var total = screens.Quest.frozenQuestData.TotalNumberOfPlayersThatCanJoin;
        var prize = screens.Quest.frozenQuestData.TotalRewardCoins;
        var prizeRow = new Row(Gap.Small, Ui.Picture("rewards/Coin", 96), Ui.Golden(Ui.Texts.ToFormat(prize), 80));
        var prizeColumn = new Column(Gap.None, Ui.Heading(Texts["MiniGames/GrandPrize"], TypeSize.Small, Theme.Blue), prizeRow);
        Cue(Put(prizeColumn, Middle, 790), 0.1 + 2 * timeDelayBetweenObjects);

        const int player = 0;
        CueFigure(number: player, Middle, 1490, scale: 1.5f, at: 0.1 + 3 * timeDelayBetweenObjects);
        var firstAnimationQueue =
            CreatePlayerPoses.MakePlayerPoses(Enumerable.Range(0, RivalsInBackRow).Select(i => new Vector2(288 + 101 * i, 1252)));
        // The back row uses numbers 7 to 12, the pairs 13 to 18 and 1 to 4, so no figure appears
        // twice and 0 stays the player's.
        const int firstRivalInBackRow = 7;
        foreach (var (i, pose) in firstAnimationQueue.Index())
            CueFigure(number: firstRivalInBackRow + i, pose.X, pose.Y, 0.95f, FirstRivalAt + i * delayBetweenProfilesShow);
        foreach (var (i, (distance, y, scale, left, right)) in Pairs.Index())
        {
            // Both rivals of a pair share a turn: the first pair appears at 1 + 6 * 0.13 = 1.78
            // seconds, the last at 2.3.
            var at = FirstRivalAt + (RivalsInBackRow + i) * delayBetweenProfilesShow;
            CueFigure(left, Middle - distance, y, scale, at);
            CueFigure(right, Middle + distance, y, scale, at);
        }

        // Eleven turns of 0.13 make 1.43 seconds, so the count ends at 2.43, one turn after the
        // last pair has appeared.
        var totalTextStringAnimationTime = (RivalsInBackRow + Pairs.Length) * delayBetweenProfilesShow;
        var textAnimationTime = totalTextStringAnimationTime / (2 * numberOfScaleUps);
        var counter = Put(new Chip(Ui, "ui/Team", $"0/{total}", width: 290) { Scale = 1.6f }, Middle, 1678);
        playersCountText = counter.Label;
        // The cast cuts off the fraction, so the full total shows only when t reaches 1. The count
        // follows the total from the quest's data, not the number of figures on the floe.
        Cue(playersCountText.Begin().Wait(FirstRivalAt)
            .Change(totalTextStringAnimationTime, t => playersCountText.Text = $"{(int)(t * total)}/{total}", AutoEase.Linear)
            .Then(() =>
            {
                Stage.Sound("CrowdCheer");
                Sparks.Play(matchMakeParticle, Middle, 1250);
            }));
        // Runs beside the count: ten moves of 0.143 seconds alternate between 1.2 and 1, and the
        // last one ends at the normal size.
        Cue(playersCountText.Begin().Wait(FirstRivalAt)
            .GrowThrough(Enumerable.Range(0, 2 * numberOfScaleUps).Select(i => (i % 2 == 0 ? 1.2f : 1, textAnimationTime))));
        CueHint(FirstRivalAt + totalTextStringAnimationTime + 0.4);
    }

    protected override void OnButtonClick_TapToContinue()
    {
        Ui.Open(new FrozenQuestMainPopupUI(Screens)).PlayTutorial(0.5);
        Close();
    }
}
