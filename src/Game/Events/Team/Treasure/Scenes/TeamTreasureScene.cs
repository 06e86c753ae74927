/*
 * Plays a treasure whose first jar is claimed before the page opens, then opens the second through
 * the page.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Team.Scenes;

public sealed class TeamTreasureScene : TeamEventScene
{
    protected override void Build()
    {
        Reach(EventKeys.TeamTreasure);
        // The teammates have 137 gems together. With the player's 34, the team has 171.
        GiveMates(EventKeys.TeamTreasure, 41, 46, 22, 13, 7, 5, 3);
        Enter();
        var treasure = App.Plug(new TeamTreasureFeature()).Treasure!;
        treasure.IncreaseScore(34);
        // Jars count from 0. With this one claimed, the second is the jar left to open, and
        // afterwards nothing is due.
        treasure.OpenBox(0);
        OpenEvent(treasure);

        LetTimePass("look on");
        Expect("the team's gems are added up", () => Says("171/300"));
        Step("open the second jar", () => Tap("Open"));
        Expect("it is paid", () => treasure.Record!.IsClaimed(1) && !treasure.HasClaimAvailable);
    }
}
