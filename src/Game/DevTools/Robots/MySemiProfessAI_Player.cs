/*
 * Each turn first tries a special sweet near the goals if few moves are left. Otherwise it sorts
 * the possible moves into four lists, draws one list by weight, and makes the best move in it.
 * Turns that offer no move raise the base class's counter until it forces a reshuffle.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;
using static Dornapel.Game.DevTools.Robots.Match3AIUtilityTools;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Chooses a kind of move first, preferably a combination, and then the best move of that kind.</summary>
public sealed class MySemiProfessAI_Player(MyCandyLevelMaster play, Dice dice) : AutoPlayAI_Player(play, dice)
{
    /// <summary>The board counts as busy for this many seconds after a forced reshuffle.</summary>
    private const double ShuffleRest = 0.5;

    public int ComboPriority { get; init; } = 1000;

    public int PowerupPriority { get; init; } = 4;

    public int MatchPriority { get; init; } = 4;

    public int MergePriority { get; init; } = 25;

    protected override bool LeavesLastMove => true;

    /// <summary>
    /// Only the first turn skips the wait for rest.
    /// </summary>
    protected override IEnumerable<Wait> FirstWaits => [];

    protected override void PerformMove()
    {
        if (TrySpecialNearGoals()) return;
        // The primary sweet's strength counts first: 4 with 1 scores 401 and beats 3 with 3, which
        // scores 303.
        var combos = Level.Search.SearchAllComboHints().Where(hint => TypeScoreAt(hint.Secondary) > 0).Select(hint => new CandySwapInfo
        {
            ComboHint = hint,
            Score = 100 * TypeScoreAt(hint.Primary) + TypeScoreAt(hint.Secondary),
            SubScore = Tools.GetValue(hint.Primary),
        });
        // The tools' score is replaced by the sweet's strength, so the square it is used on only
        // breaks ties.
        var specials = Level.Search.CheckAllPowerUpHints()
            .SelectMany(pos => Tools.PowerUpHintToMoveTupleItem(pos).Select(option => option with
            {
                Score = TypeScoreAt(pos),
                SubScore = Tools.GetValue(pos + option.PowerUpSwapDiff),
            }));
        var swaps = Level.Search.CheckAllSwapHints();
        var matches = swaps.Where(hint => hint.ItemTemplate.PowerBoost == DropItemType.None)
            .Select(hint => new CandySwapInfo { SwapHint = hint, Score = Tools.GetValue(hint.MainPos) });
        // Merges are the swaps that make a special sweet.
        var merges = swaps.Where(hint => hint.ItemTemplate.PowerBoost != DropItemType.None).Select(hint => new CandySwapInfo
        {
            SwapHint = hint,
            Score = GetTypeScore(hint.ItemTemplate.PowerBoost),
            SubScore = Tools.GetValue(hint.MainPos),
        });

        List<CandySwapInfo>[] movesByKind = [[.. combos], [.. specials], [.. matches], [.. merges]];
        // Must keep the order of the lists above, because Zip pairs them by position.
        int[] priorities = [ComboPriority, PowerupPriority, MatchPriority, MergePriority];
        // A kind without moves weighs 0. If only combinations are missing, the default weights are
        // 0, 4, 4 and 25.
        var chosen = Dice.PickWeighted([.. movesByKind.Zip(priorities, (moves, priority) => moves.Count == 0 ? 0 : priority)]);
        // With the default limit of 40, the counter climbs from 0 to 41 before the next such turn
        // asks for a reshuffle.
        if (chosen >= 0) Tools.PerformBestMove(movesByKind[chosen]);
        else if (ShuffleCounter <= MaxShufflePoint) ShuffleCounter++;
        else
        {
            var hasShuffled = ForceShuffle();
            // A refused reshuffle keeps the counter, so the next turn without moves asks again.
            if (!hasShuffled) return;
            var hold = Level.Running.AsignAnimation("AutoPlayShuffleKeyShuffle");
            Level.Clock.After(ShuffleRest, hold.Release, Level.Life);
        }
    }

    private int TypeScoreAt(MyBoardItemSquarePosition pos) => GetTypeScore(Level.Board[pos].Drop?.Type ?? DropItemType.None);
}
