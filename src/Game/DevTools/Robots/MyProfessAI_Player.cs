/*
 * Each turn first tries a special sweet near the goals, then puts combinations, special sweets and
 * matches into one scored list, and reshuffles if no move is made.
 */
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Sets off special sweets where they help most, or else makes the move that helps the goals most.</summary>
public sealed class MyProfessAI_Player : AutoPlayAI_Player
{
    public MyProfessAI_Player(MyCandyLevelMaster play, Dice dice) : base(play, dice) => Wait1 = 0.5;

    protected override IEnumerable<Wait> FirstWaits => [Wait.Seconds(Wait1), Rest()];

    protected override void PerformMove()
    {
        if (TrySpecialNearGoals(ignoreMovesLeft: true)) return;
        // All kinds are scored by summed square values, so they compare directly.
        List<CandySwapInfo> moves =
        [
            .. Level.Search.SearchAllComboHints().Select(Tools.ComboHintToMoveTupleItem),
            .. Level.Search.CheckAllPowerUpHints().SelectMany(Tools.PowerUpHintToMoveTupleItem),
            .. Level.Search.CheckAllSwapHints().Select(Tools.SwapHintToMoveTuple),
        ];
        var hasMoved = Tools.PerformBestMove(moves);
        // Also reached with an empty list. It bypasses ForceShuffle and its interval.
        if (!hasMoved) Level.Shuffle.ShuffleItem(force: true);
    }
}
