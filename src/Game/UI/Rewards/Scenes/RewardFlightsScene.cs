/*
 * Tries each kind of reward flight in turn, from a button in the middle or a sprite at the side.
 * Every flight goes through Fly, which starts it, gives it time to land, and checks that it has
 * called back exactly once and that the coin counter agrees with the player's data.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class RewardFlightsScene : RewardsScene
{
    protected override void Build()
    {
        AddCounters();
        var button = Add(new TextButton(Stage, Tint.Green, Ui.Texts["Rewards/Claim"], 360), 540, 1100);
        var side = Add(new Sprite(Ui.Art["rewards/GiftBox"]) { Size = new(160) }, 110, 520);

        Fly("coins", () => Ui.Rewards.FlyToCounters(Grant([new(Coin, 500)]), button, CallBack));
        // Several kinds fly one after another here, yet CallBack may run only once, after the
        // last.
        Fly("stars, lives and boosters", () =>
            Ui.Rewards.FlyToCounters(
                Grant([new(Star, 3), new(Unlimited_Life, 30), new(GasBurst, 1), new(FlyingWhisk, 2)]), button, CallBack));
        Fly("into the backpack", () =>
            Ui.Rewards.PlayRewardCollectAnimation(Grant([.. Dozen.Skip(1).Take(3)]), button, CallBack, hasBackdrop: true));
        Fly("rising", () => Ui.Rewards.OnPlayClaimAnimation(Grant([.. Dozen.Skip(4).Take(4)]), button, CallBack));
        Fly("a star", () => Ui.ItemMover.SpawnAndMoveStar(side, CallBack));
        Fly("a trophy for 12 points", () => Ui.ItemMover.PlayTrophiesCollectAnimation(amount: 12, side, CallBack));
        Fly("a badge", () => Ui.ItemMover.PlayTrophiesCollectAnimation(
            [new(Ui.Art["drops/Bomb"], Amount: 7, () => side) { FliesAsBadge = true }], CallBack));
        Fly("on a curve", () => Ui.ItemMover.MoveItem(Ui.Art["ui/Trophy"], MiddleOf(button), side, CallBack));
        Fly("from underneath", () => Ui.ItemMover.SpawnAndMoveItem(Ui.Art["ui/Trophy"], MiddleOf(button), side, CallBack));
        Fly("coins with no counter in sight", () =>
        {
            // With its counter hidden, the coins need a temporary one. Nothing shows Coins again,
            // so this flight comes last.
            Coins.IsVisible = false;
            Ui.Rewards.FlyToCounters(Grant([new(Coin, 3)]), button, CallBack);
        });
    }

    private void Fly(string name, Action start)
    {
        const int stepsPerFlight = 2;
        // Read before this flight adds its own two steps. For the third flight there are 4 steps,
        // so 4 / 2 = 2 came earlier and 3 calls are expected. A flight with another number of
        // steps would upset the count.
        var earlierFlights = Steps.Count / stepsPerFlight;
        Step(name, start);
        Step("let them land", () => AdvanceTime(5));
        Expect("it has called back, and the coins are counted", () => Calls == earlierFlights + 1 && AreCoinsCounted);
    }
}
