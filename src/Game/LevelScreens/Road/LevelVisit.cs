using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A play together with its screen.</summary>
/// <param name="Number">0 for a level that isn't one of the game's own.</param>
/// <param name="IsReal">Whether this is the player's own next level, which costs a life, and not a trial by a designer or tester.</param>
public sealed record LevelVisit(MyCandyLevelMaster Play, PlayScreen Screen, int Number, bool IsReal)
{
    public Life Life => Screen.Life;

    /// <summary>Calls <paramref name="run"/> each time the play reaches this step.</summary>
    public void At(PlayStep step, Action run) => Play.State.StepChanged += reached =>
    {
        if (reached == step) run();
    };
}
