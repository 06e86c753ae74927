using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One play as the player meets it.</summary>
/// <param name="Number">0 for a level that is not among the game's own.</param>
/// <param name="IsOwn">The player's own next level, for a life; not one that a designer or a tester tries.</param>
public sealed record LevelVisit(MyCandyLevelMaster Play, PlayScreen Screen, int Number, bool IsOwn)
{
    public Life Life => Screen.Life;

    /// <summary>Has something done each time the play comes to a step.</summary>
    public void At(PlayStep step, Action run) => Play.State.StepChanged += reached =>
    {
        if (reached == step) run();
    };
}
