using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Makes moves at fixed intervals, even while sweets still fall. Every board has to withstand such moves.</summary>
public sealed class MatchAggressiveAI_Player : MySimpleAI_Player
{
    public MatchAggressiveAI_Player(MyCandyLevelMaster play, Dice dice) : base(play, dice)
    {
        ComboPriority = 250;
        PowerupPriority = 250;
        MaxShufflePoint = 200;
        Wait2 = 3;
    }

    protected override double Pause => Wait1;

    protected override double EndPause => Wait2;

    protected override bool WaitsForRest => false;

    protected override bool LeavesLastMove => true;

    protected override IEnumerable<Wait> FirstWaits => [];
}
