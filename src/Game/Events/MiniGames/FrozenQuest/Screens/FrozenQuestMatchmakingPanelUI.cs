using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The players gather: first the back row, then left and right together, while the counter runs.</summary>
public sealed class FrozenQuestMatchmakingPanelUI : FrozenNightShow
{
    private const double Finding = 1;
    private const double delayBetweenProfilesShow = 0.13;
    private const int BackRow = 6;
    private const int numberOfScaleUps = 5;

    private static readonly Burst matchMakeParticle =
        RewardBursts.SplashParticale with { Count = 26, Distance = new(120, 340), Size = new(40, 80) };

    private static readonly (float Out, float Y, float Scale)[] Wing =
        [(345, 1338, 1.02f), (235, 1350, 1.02f), (122, 1360, 1.02f), (295, 1452, 1.12f), (165, 1472, 1.12f)];

    public Label playersCountText { get; }

    public FrozenQuestMatchmakingPanelUI(FrozenQuestController screens) : base(screens, screens.Shown.Title, 540, 1010)
    {
        var total = screens.Quest.frozenQuestData.TotalNumberOfPlayersThatCanJoin;
        var prize = screens.Quest.frozenQuestData.TotalRewardCoins;
        Cue(Put(new Column(0, Ui.Heading(Texts["MiniGames/GrandPrize"], TypeSize.Small, Theme.Blue),
            new Row(Gap.Small, Ui.Picture("rewards/Coin", 96), Ui.Golden(Ui.Texts.ToFormat(prize), 80))), Middle, 790),
                0.1 + 2 * timeDelayBetweenObjects);
        CueFigure(0, Middle, 1490, 1.5f, 0.1 + 3 * timeDelayBetweenObjects);
        var firstAnimationQueue =
            CreatePlayerPoses.MakePlayerPoses(Enumerable.Range(0, BackRow).Select(i => new Vector2(288 + 101 * i, 1252)));
        foreach (var (i, pose) in firstAnimationQueue.Index())
            CueFigure(7 + i, pose.X, pose.Y, 0.95f, Finding + i * delayBetweenProfilesShow);
        foreach (var (i, (apart, y, scale)) in Wing.Index())
        {
            var at = Finding + (BackRow + i) * delayBetweenProfilesShow;
            CueFigure(i < 3 ? 13 + i : 5 - i, Middle - apart, y, scale, at);
            CueFigure(i < 3 ? 16 + i : 7 - i, Middle + apart, y, scale, at);
        }
        var totalTextStringAnimationTime = (BackRow + Wing.Length) * delayBetweenProfilesShow;
        var textAnimationTime = totalTextStringAnimationTime / (2 * numberOfScaleUps);
        var counter = Put(new Chip(Ui, "ui/Team", $"0/{total}", width: 290) { Scale = 1.6f }, Middle, 1678);
        playersCountText = counter.Label;
        Cue(playersCountText.Begin().Wait(Finding)
            .Change(totalTextStringAnimationTime, t => playersCountText.Text = $"{(int)(t * total)}/{total}", AutoEase.Linear)
            .Then(() =>
            {
                Stage.Sound("CrowdCheer");
                Sparks.Play(matchMakeParticle, Middle, 1250);
            }));
        Cue(playersCountText.Begin().Wait(Finding)
            .GrowThrough(Enumerable.Range(0, 2 * numberOfScaleUps).Select(i => (i % 2 == 0 ? 1.2f : 1, textAnimationTime))));
        CueHint(Finding + totalTextStringAnimationTime + 0.4);
    }

    protected override void OnButtonClick_TapToContinue()
    {
        Ui.Open(new FrozenQuestMainPopupUI(Screens)).PlayTutorial(0.5);
        Close();
    }
}
