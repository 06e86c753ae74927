using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Plays like a beginner: mostly matches, and now and then a special sweet.</summary>
public class MySimpleAI_Player(MyCandyLevelMaster play, Dice dice) : AutoPlayAI_Player(play, dice)
{
    public int ComboPriority { get; init; } = 25;

    public int PowerupPriority { get; init; } = 50;

    public int SwapPriority { get; init; } = 100;

    public int MergePriority { get; init; } = 25;

    protected override double Pause => Wait2;

    protected override double EndPause => Wait1;

    protected override void PerformMove()
    {
        if (TrySpecialNearGoals()) return;
        var combo = Level.Search.CheckComboHint();
        var specials = Level.Search.CheckAllPowerUpHints();
        var swap = Level.Search.CheckSwapHint(Dice);
        List<CandySwapInfo> merges = [.. Level.Search.CheckAllSwapHints().Where(hint => hint.ItemTemplate.PowerBoost != DropItemType.None)
            .Select(hint => new CandySwapInfo
            {
                SwapHint = hint,
                Score = Match3AIUtilityTools.GetTypeScore(hint.ItemTemplate.PowerBoost),
                SubScore = Tools.GetValue(hint.MainPos),
            })];

        var sumOfPriorities = (combo is null ? 0 : ComboPriority) + (specials.Count == 0 ? 0 : PowerupPriority)
            + (swap is null ? 0 : SwapPriority) + (merges.Count == 0 ? 0 : MergePriority);
        var rolled = Dice.Next() * sumOfPriorities;
        // Special sweets also get the share of a missing combo, and the swap gets the rest.
        bool hasMoved;
        if (combo is { } pair && rolled < ComboPriority) hasMoved = Level.Controls.OnSwap(pair.Secondary, pair.Primary - pair.Secondary);
        else if (specials.Count > 0 && rolled < ComboPriority + PowerupPriority)
            hasMoved = Level.Controls.OnDoubleClick(Dice.Pick(specials));
        // The target may be an empty square, so the swap starts from the sweet.
        else if (swap is not null) hasMoved = Level.Controls.OnSwap(swap.PrimaryPosition, swap.TargetPosition - swap.PrimaryPosition);
        // Without a swap there are no merges either, so the robot doesn't move.
        else hasMoved = Tools.PerformBestMove(merges);
        CountTurn(hasMoved, isStuck: combo is null && specials.Count == 0 && swap is null);
    }
}
