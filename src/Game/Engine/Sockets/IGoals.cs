using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The level's goals, as the rules of the board see them.</summary>
public interface IGoals
{
    /// <summary>Whether a goal, or a collector on the board, still needs an item of this type.</summary>
    bool CanAdd(Match3TargetItemEnum type);

    /// <summary>Whether this type is a goal of the level, met or not.</summary>
    bool IsTarget(Match3TargetItemEnum type);

    /// <summary>Whether one of the level's own goals still needs an item of this type. Collectors on the board don't count.</summary>
    bool CanAddMainTargetItem(Match3TargetItemEnum type) => IsTarget(type) && CanAdd(type);

    /// <summary>Whether a collector on the board still needs an item of this type. The level's own goals don't count.</summary>
    bool CanAddToCandyCollector(Match3TargetItemEnum type) => false;

    /// <summary>In spite of its name, this is true while a goal for exactly this type is not met. Wider goals don't count.</summary>
    bool IsTargetItemComplete(Match3TargetItemEnum type) => CanAddMainTargetItem(type);

    /// <summary>Whether all goals will be met once everything in the air has landed.</summary>
    bool AreTargetsCompleteWithIntCommitPairs { get; }

    /// <summary>Counts items for a goal at once, without a flight.</summary>
    void AddToTargetItem(Match3TargetItemEnum type, int count);

    /// <summary>Raises the amount that a goal asks for, because the board now has more of its items. A negative count lowers it.</summary>
    void AddToGoalItem(Match3TargetItemEnum type, int count);

    /// <summary>Sends an item to the goal that needs it. It counts when it lands. Returns false if no goal needs it.</summary>
    /// <param name="look">The drop that the flying picture shows, if the goal alone doesn't say.</param>
    bool CreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type, double delay = 0, DropItemType look = DropItemType.None);

    /// <summary>Sends an item to its goal after a hit has freed it from a block. It starts from its place in the block.</summary>
    bool CreateTweenFrom(SquareGroupBlockModel from, Match3TargetItemEnum type, double delay = 0) =>
        CreateTween(from.MainPosition, type, delay);

    /// <summary>Counts an item at once, unless only a collector on the board needs it: then it flies there.</summary>
    void AddOrCreateTween(MyBoardItemSquarePosition from, Match3TargetItemEnum type)
    {
        if (!CanAddMainTargetItem(type))
        {
            var isOnItsWay = CreateTween(from, type);
            if (isOnItsWay) return;
        }
        AddToTargetItem(type, 1);
    }

    /// <summary>Flies a coin to the coin counter. The board does not wait for it.</summary>
    void CreateCoinItemTween(MyBoardItemSquarePosition from, CoinGiverTypeEnum giver);
}
