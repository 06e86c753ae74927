using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>The way into levels and out of them, as robots and testers need it. The editor has one of its own.</summary>
public interface ILevelRoad
{
    /// <summary>The level stands behind the cover, and has not begun.</summary>
    event Action<LevelVisit>? Opened;

    /// <summary>Set while a robot plays in the player's place.</summary>
    IAutoPlay? AutoPlay { get; set; }

    /// <summary>Set while a level is played again and again to be measured: no panel follows a play.</summary>
    bool IsMeasuring { get; set; }

    /// <summary>Into the player's next level, for a life.</summary>
    void Enter(Match3BoosterItemSelection boosters);

    /// <summary>Into a play that costs nothing and pays nothing.</summary>
    /// <param name="make">Called behind the cover.</param>
    void Try(Func<MyCandyLevelMaster?> make);

    /// <summary>Home; back to the editor when the level was the editor's.</summary>
    void Leave();
}
