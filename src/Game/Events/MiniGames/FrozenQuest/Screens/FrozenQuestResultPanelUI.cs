/*
 * Presents a won round as a timed sequence: the coins count up, the words about sharing follow,
 * then the other winners appear one by one, and at last the hint to tap. The constructor lays all
 * this out through cues, with one running time that moves forward from part to part. Meanwhile the
 * granted rewards are held back from the counters, until a tap releases them, lets them fly and
 * closes the panel.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The winners on their floe, and the player's share. The share is already paid, and flies to the counter when the panel closes.
/// </summary>
public sealed class FrozenQuestResultPanelUI : FrozenNightShow
{
    private const double rewardTextAnimationTime = 1.1;

    private static readonly (float, double)[] rewardScaleUpValues = [(1.3f, 0.12), (0.95f, 0.1), (1, 0.08)];

    private static readonly Vector2[] PlacesOfOtherWinners =
        [new(362, 1512), new(718, 1512), new(252, 1440), new(828, 1440), new(410, 1385), new(670, 1385)];

    public Label coinsTextUI { get; }

    private readonly Granted? granted;

    /// <summary>Keeps the coins off the counter until they fly there.</summary>
    private readonly IDisposable withheld;

    /// <param name="granted">Null when a tester only looks at the show.</param>
    public FrozenQuestResultPanelUI(FrozenQuestController screens, Granted? granted, int winners)
        : base(screens, screens.Ui.Texts["Contest/Won/FrozenQuest"].Line(1), treasureSize: 650, floeSize: 880)
    {
        // The first line is above the ribbon, the second one on it.
        Cue(Put(Ui.Heading(Texts["Contest/Won/FrozenQuest"].Line(0), TypeSize.Large, Theme.Blue), Middle, 66), 0.1);
        this.granted = granted;
        withheld = Ui.ItemMover.KeepOffCounters(granted?.Rewards ?? [], Life);

        // Without a grant, the event's own reward gives the count a figure to run up to.
        var coins = granted?.Rewards.AmountOf(RewardTypes.Coin) ?? screens.Quest.GetEventReward().Amount;
        var start = 0.1 + 2 * timeDelayBetweenObjects;
        coinsTextUI = Ui.Golden("0", 136);
        var rewardParent = Put(new Row(Gap.Large, Ui.Picture("rewards/Coin", 136), coinsTextUI), Middle, 880);
        Cue(rewardParent, start, "CollectingCoins");
        // Fractions are cut off, so the exact amount shows only at t = 1. The cheer and the sparks
        // wait for that moment, and the growth comes after it.
        Cue(rewardParent.Begin().Wait(start)
            .Change(rewardTextAnimationTime, t => coinsTextUI.Text = Ui.Texts.ToFormat((int)(t * coins)), AutoEase.Linear)
            .Then(() =>
            {
                Stage.Sound("CrowdCheer");
                Sparks.Play(RewardBursts.Sprinkles, Middle, 600);
            }).GrowThrough(rewardScaleUpValues));
        const int player = 0;
        CueFigure(number: player, Middle, 1500, scale: 1.5f, at: start + timeDelayBetweenObjects).KeepHopping();

        var at = start + rewardTextAnimationTime;
        // The player is one of the winners: with 3 winners the words speak of 2 others, with 1 the
        // player is alone.
        var words = winners > 1 ? Texts["FrozenQuest/Sharing", winners - 1] : Texts["FrozenQuest/Alone"];
        var sharingTextObj = Ui.Heading(words, TypeSize.Body, Theme.Blue);
        sharingTextObj.Room = new(660, 0);
        Cue(Put(sharingTextObj, Middle, 1030), at);

        at += 0.4;
        // Take also limits the figures to the six places: with 10 winners, six others appear while
        // the words still say 9. With one winner the loop adds nothing. Numbers start at 1, since
        // 0 is the player.
        foreach (var (i, place) in PlacesOfOtherWinners.Take(winners - 1).Index())
        {
            at += timeDelayBetweenObjects;
            CueFigure(i + 1, place.X, place.Y, 1.02f, at);
        }

        CueHint(at + 0.3);
    }

    protected override void OnButtonClick_TapToContinue()
    {
        // Comes before the flight, or the counters would still hold back the coins that fly to
        // them.
        withheld.Dispose();
        if (granted is not null) Ui.Rewards.FlyToCounters(granted, coinsTextUI);
        Close();
    }
}
