/*
 * Tests a level's blocks and ice pieces, and adds a line to the caller's fault list for each
 * problem. First the squares from BlockSquares are laid out, to find missing squares and overlaps.
 * Then amounts, colours and the things that blocks make are checked, one list of the level after
 * another. LevelCheck.CheckPlaces calls FindFaults when it has collected the board's squares, and
 * passes its own lookup as hasSquare.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using static Dornapel.Game.Board.SquareGroupBlockType;

namespace Dornapel.Game.Levels;

/// <summary>Finds blocks, and pieces in the ice, with an impossible place or content.</summary>
internal static class BlockCheck
{
    /// <summary>The kinds of block in the level's squareGroupBlocks. Each of the others has a list of its own.</summary>
    private static readonly SquareGroupBlockType[] KindsInSharedList =
        [MilkBottlesBlock, JamCupsBlock, StraberryPieBlock, WhiteYellowCreamMachine, FlowerSeedBlock, HenBlock, BigPenguin];

    public static void FindFaults(CandyLevelData level, Func<MyBoardItemSquarePosition, bool> hasSquare, List<string> faults)
    {
        // Blocks and ice pieces go through separate calls, each with its own set of covered
        // squares. Two blocks can't share a square, but an ice piece may lie where a block stands.
        CheckPlaces(BlockSquares.All(level).Select(block => (block.Type.ToString(), block.Squares)));
        CheckPlaces(level.ChocoKulfis.Where(piece => piece.ChocoKulfiType != ChocoKulfiEnum.None)
            .Select(piece => (piece.ChocoKulfiType.ToString(), BlockSquares.Of(piece.ChocoKulfiType, new(piece.x, piece.y)))));

        foreach (var block in level.squareGroupBlocks) Check(block, fault => faults.Add($"[{block.x},{block.y}]: {fault}"));
        foreach (var bucket in level.ChocoKulfiBuckets)
        {
            if (!IsAmount(bucket.itemAmount)) faults.Add($"[{bucket.positionX},{bucket.positionY}]: a bucket needs an itemAmount from 1.");
            if (!IsAmount(bucket.durability)) faults.Add($"[{bucket.positionX},{bucket.positionY}]: a bucket needs a durability from 1.");
        }
        foreach (var collector in level.candyCollectorBlockData)
        {
            if (!Enum.IsDefined(collector.targetType) || !IsAmount(collector.amount))
                faults.Add($"[{collector.primaryX},{collector.primaryY}]: a collector needs a targetType, and an amount from 1.");
        }

        void CheckPlaces(IEnumerable<(string What, IReadOnlyList<MyBoardItemSquarePosition> Squares)> things)
        {
            var covered = new HashSet<MyBoardItemSquarePosition>();
            foreach (var (what, squares) in things)
            {
                if (squares.Count == 0)
                    faults.Add($"{what} covers no square. A line needs a Direction and {BlockSquares.MinLineLength} to "
                        + $"{BlockSquares.MaxLineLength} squares. A collector can't be larger than a board.");
                foreach (var pos in squares)
                {
                    // A place without a square is not added to covered, so two blocks over the
                    // same hole are both reported for the missing square, not for the overlap.
                    if (!hasSquare(pos)) faults.Add($"{squares[0]}: {what} needs a square at {pos}. There is none.");
                    else if (!covered.Add(pos)) faults.Add($"{squares[0]}: {what} lies over another at {pos}.");
                }
            }
        }
    }

    private static void Check(SquareGroupBlockData block, Action<string> report)
    {
        var type = block.SquareGroupBlockType;
        if (type == None) return;
        if (FindFaultOfKind(block) is { } fault) report(fault);
        if (block.spawnPatternData.patternItems.Exists(LevelCheck.IsUnknown)) report("the block makes something that does not exist.");
    }

    private static string? FindFaultOfKind(SquareGroupBlockData block)
    {
        var type = block.SquareGroupBlockType;
        // Tested before the list below, so that an unknown number gets this message and not the
        // advice about the wrong list.
        if (!Enum.IsDefined(type)) return $"there is no block {(int)type}.";
        if (!KindsInSharedList.Contains(type))
            return $"a {type} does not belong in squareGroupBlocks. docs/levels.md says how to write one.";
        if (type == BigPenguin) return null;
        if (type == JamCupsBlock) return HasJamCups(block) ? null : "jam cups need dropTypes: a colour for each cup.";
        return HasItems(block) ? null : $"a {type} needs an itemAmount from 1.";
    }

    /// <summary>
    /// None is allowed beside colours, but at least one colour is required: None with one colour
    /// passes, while an empty list or nothing but None fails.
    /// </summary>
    private static bool HasJamCups(SquareGroupBlockData block) =>
        block.dropTypes.Exists(IsSweet) && block.dropTypes.TrueForAll(cup => cup == DropItemType.None || IsSweet(cup));

    /// <summary>
    /// The sum is made as long, so that big amounts can't wrap round into the range. An itemAmount
    /// of 0 with secondary amounts 3 and 4 gives 7 and passes; 9999 with 1 gives 10000 and fails.
    /// </summary>
    private static bool HasItems(SquareGroupBlockData block) =>
        block.secondaryItemsAmount.TrueForAll(amount => amount >= 0)
        && IsAmount(block.itemAmount + block.secondaryItemsAmount.Sum(amount => (long)amount));

    private static bool IsAmount(long amount) => amount is >= 1 and <= LevelCheck.MaxAmount;

    private static bool IsSweet(DropItemType type) => DropKinds.Exists(type) && DropKinds.Get(type).IsPlainColour;
}
