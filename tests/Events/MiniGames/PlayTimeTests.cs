/*
 * Runs a game with a two-step table of play-time goals to check that each step pays once and that
 * a restart goes back to step 0 but keeps the best time. The second test needs no game and asks
 * the reward table for milestones. Timer looks the timer up at each call, so an assertion after
 * Kill doesn't use an instance from before it.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;

namespace Dornapel.Tests.Events.MiniGames;

public class PlayTimeTests
{
    [Fact]
    public void Each_step_pays_once_and_a_restart_keeps_only_the_best_time()
    {
        using var game = new DrivenGame { Level = 20, Features = () => (IFeature[])[new EventsFeature(), new PlayTimeFeature()] };
        game.Data["play-time.json"] = """
            { "goals": [{ "targetAmount": 1, "reward": { "Coin": 25 } }, { "targetAmount": 2, "reward": { "Coin": 50 } }] }
            """;
        // Only the first minute of this wait counts, because the player presses nothing.
        var coins = game.Drive("home; press Play time; wait 130").Look.Coins;
        Assert.Equal((1, true), (Timer(game).GetUserCurrentStep, Timer(game).HaveItemToCollect));
        // Goals count from the start, not from the last claim, so the second one already has 1 of
        // its 2 minutes.
        const string oneOfTwoMinutes = "1/2 min";
        game.Expect(look => look.Texts.Contains(oneOfTwoMinutes)).Drive("press Claim; home; wait 60");
        var repeatedClaim = Timer(game).ClaimedReward(step: 1);
        Assert.Null(repeatedClaim);
        Assert.Equal((true, true), (Timer(game).isAllTargetReached, Timer(game).HasClaimAvailable));
        // The second step was filled but not claimed, so its 50 coins are missing here.
        game.Kill().Drive("home").Expect(look => look.Coins == coins + 25);
        Assert.Equal((0, 2), (Timer(game).GetUserCurrentStep, Timer(game).Best));
        var claimOfUnreachedStep = Timer(game).ClaimedReward(step: 1);
        Assert.Null(claimOfUnreachedStep);
    }

    [Theory]
    [InlineData(0, 6)]
    [InlineData(5, 6)]
    [InlineData(6, 12)]
    [InlineData(12, 13)]
    [InlineData(13, 13)]
    public void Every_sixth_step_and_the_last_are_milestones(int reached, int milestone) => Assert.Equal(milestone,
        new Vexo_TargetAndRewardSO([.. Enumerable.Range(1, 13).Select(step => new TargetAndReward(step, []))])
            .MilestoneAfter(reached).TargetAmount);

    private static Vexo_PlayTimeRewardTimer Timer(DrivenGame game) => game.App.Find<PlayTimeFeature>()!.Timer!;
}
