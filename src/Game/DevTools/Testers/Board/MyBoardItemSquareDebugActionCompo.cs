using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.DevTools;

/// <summary>Reads and changes the board of one play, for testers.</summary>
public sealed class MyBoardItemSquareDebugActionCompo(MyCandyLevelMaster play)
{
    private const int Colours = 6;

    // A sweet that stands here more often is chosen more often.
    private static readonly DropItemType[] Specials =
    [
        Bomb, Bomb, Bomb, Bomb, RocketHorizontal, RocketHorizontal, RocketHorizontal, RocketHorizontal,
        RocketVertical, RocketVertical, MultiColorBooster, MultiColorBooster, Propeller,
    ];

    private readonly Level level = play.Level;
    private readonly Dictionary<MyBoardItemSquarePosition, int> randomDropIndex = [];

    public string PrintUserLocksNow() => level.Board.PrintLocks();

    public string PrintAllPendingAnimations() => level.Running.PrintAnims();

    /// <summary>Returns the weights of the sweets that fall, and E or H if this play was made easier or harder.</summary>
    public string Level_PrintProbabilities() =>
        string.Concat(level.DropSet.Drops.Select(drop => FormattableString.Invariant($"{drop.Type} {drop.Weight}\n")))
        + (play.IsLevelEasy ? "E\n" : play.IsLevelHard ? "H\n" : "");

    /// <summary>Puts three special sweets on squares without one.</summary>
    public void RandomPowerBoosts(Dice dice)
    {
        var squares = level.Board.Where(square => MayChange(square) && !square.IsEmpty && square.Drop?.Kind.IsPowerBoost != true).ToList();
        dice.Shuffle(squares);
        foreach (var square in squares.Take(3))
            Apply(new SquareAction(Mod: default, SquareAction.Removal.Everything) { Drop = dice.Pick(Specials) }, square.Pos);
    }

    /// <returns>False if the action can't be applied to the square now.</returns>
    public bool Apply(Match3DebugActionMod mod, MyBoardItemSquarePosition pos)
    {
        level.Log.Debug($"DebugManager.Instance.Match3DebugActionMod ::: {mod}");
        return Apply(SquareAction.All.First(action => action.Mod == mod), pos);
    }

    private bool Apply(SquareAction action, MyBoardItemSquarePosition pos)
    {
        if (action.Booster != Match3BoosterType.None) return play.Boosters.InLevel.UseOn(action.Booster, pos);
        if (!level.Board.ValidatePosition(pos)) return false;
        var square = level.Board[pos];
        if (!MayChange(square)) return false;
        Remove(action.Removes, square);
        var drop = action.Drop == RandomDropColor ? NextColour(pos) : action.Drop;
        level.Drops.CreateDropCandy(square, drop, isStable: true);
        level.Obstacles.CreateObstacleItem(square, action.Obstacle);
        level.Hints.Reset();
        return true;
    }

    private void Remove(SquareAction.Removal what, MyBoardItemSquareModel square)
    {
        switch (what)
        {
            case SquareAction.Removal.Everything:
            case SquareAction.Removal.EverythingIfObstacle when square.HasObstacleItem:
            case SquareAction.Removal.TheSweet when !square.HasObstacleItem:
                level.Drops.Discard(square);
                break;
            case SquareAction.Removal.TheSweet when square.Drop is { } drop:
                // The obstacle stays.
                level.Limits.Drops.DeleteFromCounter(drop.Type);
                square.Container!.DropItemModel = null;
                break;
        }
    }

    // A sweet that falls, or that a match or a block holds, can't be changed, because the rules still need it.
    private bool MayChange(MyBoardItemSquareModel square) =>
        square is { IsBase: true, IsLocked: false, IsStable: true } && level.Blocks.GetSquareGroupBlock(square.Pos) is null;

    private DropItemType NextColour(MyBoardItemSquarePosition pos)
    {
        var index = randomDropIndex.GetValueOrDefault(pos);
        randomDropIndex[pos] = index + 1;
        return BlueColor + index % Colours;
    }
}
