using Dornapel.Game.Play;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>Sets special sweets off where they help most, and else makes the move that does most for the goals.</summary>
public sealed class MyProfessAI_Player(MyCandyLevelMaster play, Dice dice) : AutoPlayAI_Player(play, dice)
{
    protected override void PerformMove()
    {
        if (TryLastMoves(ignoreLevel: true)) return;
        List<CandySwapInfo> moves =
        [
            .. Level.Search.SearchAllComboHints().Select(Tools.ComboHintToMoveTupleItem),
            .. Level.Search.CheckAllPowerUpHints().SelectMany(Tools.PowerUpHintToMoveTupleItem),
            .. Level.Search.CheckAllSwapHints().Select(Tools.SwapHintToMoveTuple),
        ];
        if (!Tools.PerformBestMove(moves)) Level.Shuffle.ShuffleItem(force: true);
    }
}
