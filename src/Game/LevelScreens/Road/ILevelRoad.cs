using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>Enters and leaves levels, for robots and testers. The level editor has its own implementation.</summary>
public interface ILevelRoad
{
    /// <summary>Raised when the level is ready behind the cover, before it begins.</summary>
    event Action<LevelVisit>? Opened;

    /// <summary>Set while a robot plays in the player's place.</summary>
    IAutoPlay? AutoPlay { get; set; }

    /// <summary>Set while a level is played over and over to be measured. Then no panels open at the end of a play.</summary>
    bool IsMeasuring { get; set; }

    /// <summary>Enters the player's next level, which costs a life.</summary>
    void Enter(Match3BoosterItemSelection boosters);

    /// <summary>Enters a play that costs nothing and pays nothing.</summary>
    /// <param name="make">Makes the play while the cover hides the screen. Returns null if there is no level to play.</param>
    void StartTrial(Func<MyCandyLevelMaster?> make);

    /// <summary>Returns to the home screen, or to the editor if the level came from there.</summary>
    void Leave();
}
