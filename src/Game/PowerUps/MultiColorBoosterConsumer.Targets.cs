using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.DropItemType;
using Group = System.Linq.IGrouping<Dornapel.Game.Board.DropItemType, Dornapel.Game.Board.MyBoardItemSquareModel>;

namespace Dornapel.Game.PowerUps;

// The choice of the sweets that a rainbow takes. Robots use it too.
public sealed partial class MultiColorBoosterConsumer
{
    /// <summary>The squares that a rainbow takes.</summary>
    /// <param name="selectedType">The type that the rainbow was swapped with, or none.</param>
    /// <param name="discardTargets">Whether a combination spares the colours that are goals, as long as there are others.</param>
    /// <param name="dice">Decides between the two most frequent colours.</param>
    public IReadOnlyList<MyBoardItemSquarePosition> GetMultiColorBoosterTriggerPositions(
        DropItemType selectedType, bool discardTargets, Dice dice)
    {
        var groups = board.Where(MayBeTaken).GroupBy(square => square.Drop!.Type).ToList();
        if (groups.Exists(group => group.Key == selectedType)) return FindWholeColour(groups, selectedType);

        // Sweets in limited supply aren't turned into something else while a goal needs them.
        if (TransformsSweets(selectedType))
            groups.RemoveAll(group => level.Spawner.IsLimited_Drop(group.Key) && level.Goals.CanAdd(DropKinds.Get(group.Key).Goal));
        if (discardTargets && selectedType != None) groups = WithoutGoals(groups);
        if (groups.Count == 0) return [];

        var (first, second) = FindMostFrequent(groups);
        var takesFirst = dice.Next(100) < GetMultiColorBoosterComboProbability(selectedType);
        var chosen = takesFirst || second is null ? first : second;
        return [.. chosen.Select(square => square.Pos)];
    }

    /// <summary>The squares that two rainbows take, which is the whole board.</summary>
    public List<MyBoardItemSquarePosition> GetMultiColorBoosterComboTriggerPositions() =>
        [.. board.Where(square => square.IsBase).Select(square => square.Pos)];

    /// <summary>The chance in percent that a combination takes the most frequent colour.</summary>
    public int GetMultiColorBoosterComboProbability(DropItemType type)
    {
        return type switch
        {
            Bomb => Setting("Bomb", 30),
            RocketHorizontal or RocketVertical => Setting("Rocket", 20),
            Propeller => Setting("Propeller", 10),
            _ => 100,
        };

        int Setting(string partner, int usual) => settings?.GetIntConfiguration($"MultiColorBooster.Combo.{partner}", usual) ?? usual;
    }

    /// <summary>Whether a rainbow combined with this type turns the sweets that it takes into the same type.</summary>
    private static bool TransformsSweets(DropItemType selectedType) => selectedType != None && DropKinds.Get(selectedType).IsPowerBoost;

    private bool MayBeTaken(MyBoardItemSquareModel square) =>
        square is { IsLocked: false, PriorObstacle: null or { Kind.AllowMultiColorBoosterSelection: true } }
        && square.Drop?.Kind is { IsPowerBoost: false, LeavesAtExit: false };

    /// <summary>The sweets of the swapped type, and then the others of its colour: plain ones, balloons and boomerangs.</summary>
    private static List<MyBoardItemSquarePosition> FindWholeColour(List<Group> groups, DropItemType selectedType)
    {
        var colour = DropKinds.Get(selectedType).Colour;
        return [.. groups.Where(group => group.Key == selectedType || (colour > 0 && DropKinds.Get(group.Key).Colour == colour))
            .OrderBy(group => OrderOf(group.Key))
            .SelectMany(group => group).Select(square => square.Pos)];

        int OrderOf(DropItemType type)
        {
            if (type == selectedType) return 0;
            return type switch
            {
                >= FlyBalloon1 and <= FlyBalloon6 => 2,
                >= Boomerang1 and <= Boomerang6 => 3,
                _ => 1,
            };
        }
    }

    /// <summary>Leaves out the sweets that are goals, unless there would be none left.</summary>
    private List<Group> WithoutGoals(List<Group> groups)
    {
        var colourGoalCount = Enumerable.Range((int)Match3TargetItemEnum.BlueColor, count: 6)
            .Count(colour => level.Goals.IsTarget((Match3TargetItemEnum)colour));
        // With as many colour goals as types of sweets on the board, every type counts as a goal.
        if (colourGoalCount == groups.Count) return groups;
        var others = groups.FindAll(group => !level.Goals.IsTarget(DropKinds.Get(group.Key).Goal));
        return others.Count > 0 ? others : groups;
    }

    private static (Group First, Group? Second) FindMostFrequent(List<Group> groups)
    {
        var first = groups[0];
        Group? second = null;
        foreach (var group in groups.Skip(1))
        {
            if (group.Count() > first.Count())
            {
                if (second is null || second.Count() < first.Count()) second = first;
                first = group;
            }
            else if (second is null || group.Count() > second.Count())
            {
                second = group;
            }
        }
        return (first, second);
    }
}
