/*
 * Shows the play screen of a level with three goals and checks that meeting one of them leaves the
 * other two open.
 */
using Dornapel.Game.Levels;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class GoalsThreeScene : RoadScene
{
    protected override void Build()
    {
        var play = Begin(level: 60, share: 0);
        Ground.Add(new PlayScreen(Ui, play, number: 60, App.Bursts));

        // Adds the goal's whole amount at once, so that it is met without a move on the board.
        Step("meet the first goal", () => play.Goals.AddToTargetItem(play.Goals.Targets[0].Type, play.Goals.Targets[0].Amount));
        Step("look", () => AdvanceTime(1));
        // The sequences must also be equally long, so this fails if the level has more or fewer
        // than three goals.
        Expect("it is ticked off, and the others wait", () =>
            play.Goals.Targets.Select(goal => goal.IsMet).SequenceEqual([true, false, false]));
    }
}
