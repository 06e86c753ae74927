using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>What the board must know of the level's goals.</summary>
public interface IGoals
{
    /// <summary>A goal, or a collector on the board, still has room for one of these.</summary>
    bool CanAdd(Match3TargetItemEnum type);

    /// <summary>The level asks for these, met or not.</summary>
    bool IsTarget(Match3TargetItemEnum type);

    /// <summary>One of the level's own goals still has room for one of these: no collector is meant.</summary>
    bool CanAddMainTargetItem(Match3TargetItemEnum type) => IsTarget(type) && CanAdd(type);

    /// <summary>A collector on the board still has room for one of these, whatever the level's own goals want.</summary>
    bool CanAddToCandyCollector(Match3TargetItemEnum type) => false;

    /// <summary>The level has this very goal, and not enough of it has arrived.</summary>
    bool IsTargetItemComplete(Match3TargetItemEnum type) => CanAddMainTargetItem(type);

    /// <summary>All goals will be met once everything in the air has landed.</summary>
    bool AreTargetsCompleteWithIntCommitPairs { get; }

    /// <summary>Counts at once.</summary>
    void AddToTargetItem(Match3TargetItemEnum type, int count);

    /// <summary>More of what a goal asks for has grown on the board, or, below 0, less is there than the level promised.</summary>
    void AddToGoalItem(Match3TargetItemEnum type, int count);

    /// <summary>Sends one to the goal that needs it; it counts when it lands. False, and nothing happens, when nobody needs it.</summary>
    /// <param name="look">The drop that the flying picture shows, where the goal alone does not tell.</param>
    bool CreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay = 0, DropItemType look = DropItemType.None);

    /// <summary>The same for what a hit has set free from a block: it flies from where it lay there.</summary>
    bool CreateTweenFrom(SquareGroupBlockModel from, Match3TargetItemEnum type, double delay = 0) =>
        CreateTween(from.MainPosition, type, delay);

    /// <summary>What the level itself asks for counts at once; a collector on the board gets something to catch.</summary>
    void AddOrCreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type)
    {
        if (CanAddMainTargetItem(type) || !CreateTween(from, type)) AddToTargetItem(type, 1);
    }

    /// <summary>Flies a coin to the coin counter. The board does not wait for it.</summary>
    void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver);
}
