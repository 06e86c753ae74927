/*
 * Checks both leaderboard tabs against the scores that EnterWithFriends gives: 47 - 4 * 0 for
 * Nonno today, 90 + 5 for Kenji this week.
 */
using Dornapel.Game.App;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>Today's wins, and those of the week.</summary>
public sealed class LeaderboardScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        OpenHome(HomePage.Leaderboard);
        Expect("Nonno leads today", () => Says("47 wins"));

        Step("look at the week", () => Tap("Week"));
        Expect("Kenji leads there", () => Says("95 wins"));
    }
}
