using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Animates edits: new pieces pop up, and removed ones shrink. The board below shows the result at once.</summary>
internal sealed class BoardChanges(LevelEditorManager editor, EditorBoardView board) : Node
{
    /// <summary>If more squares than this change at once, nothing is animated, because that is a new board rather than an edit.</summary>
    private const int MaxSquares = 30;
    private const int MaxAnimatedBlocks = 30;

    private (EditorLevel? Edited, CandyLevelData? Level) shown;

    public void Show()
    {
        var (edited, before) = shown;
        var now = editor.Level;
        shown = (editor.Edited, now);

        // Nothing is animated in a level that has just been opened, or while a single layer is chosen. Grid stands for all layers.
        if (edited != editor.Edited || before is null || before == now || editor.Tools.Layer != CandyLayer.Grid) return;
        if ((before.boardWidth, before.boardHeight) != (now.boardWidth, now.boardHeight)) return;
        var changed = before.squaresItem.Zip(now.squaresItem).Where(pair => !pair.First.IsSameAs(pair.Second)).ToList();
        if (changed.Count > MaxSquares) return;

        foreach (var (old, square) in changed)
        {
            var thingsBefore = ThingsOn(old);
            var thingsNow = ThingsOn(square);
            var isExchanged = old.Drop != square.Drop && DropKinds.Exists(old.Drop) && DropKinds.Exists(square.Drop);
            if (thingsNow.Except(thingsBefore).LastOrDefault() is { } added)
                Pop(editor.Pictures.Of(added, Side), [square.Pos], isOnTop: added == thingsNow[^1], bounces: isExchanged);
            else if (thingsBefore.Except(thingsNow).LastOrDefault() is { } removed)
                Shrink(editor.Pictures.Of(removed, Side), [square.Pos]);
        }

        var blocksBefore = LevelBlocks.Of(before);
        var blocksNow = LevelBlocks.Of(now);
        foreach (var block in OnlyIn(blocksNow, blocksBefore))
            Pop(editor.Pictures.Of(block, Side), block.Squares(), isOnTop: !block.IsHidden);
        foreach (var block in OnlyIn(blocksBefore, blocksNow)) Shrink(editor.Pictures.Of(block, Side), block.Squares());
    }

    private float Side => board.Plan.Square;

    private static IEnumerable<PlacedBlock> OnlyIn(List<PlacedBlock> blocks, List<PlacedBlock> others) =>
        blocks.ExceptBy(others.Select(block => (block.Type, block.At)), block => (block.Type, block.At)).Take(MaxAnimatedBlocks);

    /// <summary>The obstacles and the sweet on a square, from the bottom to the top.</summary>
    private static List<Match3ToolData> ThingsOn(MyBoardItemSquareData square)
    {
        var things = square.Obstacles.Select(type => (Layer: type.GetLayer(), Thing: Match3ToolData.NewObstacleType(type)));
        if (DropKinds.Exists(square.Drop)) things = things.Append((CandyLayer.Drop, Match3ToolData.NewropTypeTool(square.Drop)));
        return [.. things.OrderBy(entry => entry.Layer).Select(entry => entry.Thing)];
    }

    /// <param name="isOnTop">Whether nothing lies on the piece. Bare tiles then hide the result below until the motion ends.</param>
    /// <param name="bounces">Whether the piece bounces, as a sweet does when it takes the place of another sweet.</param>
    private void Pop(Node piece, IReadOnlyList<Square> squares, bool isOnTop, bool bounces = false)
    {
        var holder = Add(new Node());
        if (isOnTop)
        {
            foreach (var (x, y) in squares)
                holder.Add(new Sprite(editor.App.Ui.Art["board/Tile"]) { Size = new(Side), Place = board.PointOf(x, y) });
        }

        piece.Place = MiddleOf(squares);
        piece.Scale = bounces ? 1 : 0.8f;
        holder.Add(piece);
        var motion = bounces
            ? piece.DirectPlayClickEffect(editor.App.Ui, NewButtonClickEffectScript.ClickEffectType.ClickEffect2)
            : piece.Grow(1, 0.1);
        motion.Then(holder.Remove);
    }

    private void Shrink(Node piece, IReadOnlyList<Square> squares)
    {
        piece.Place = MiddleOf(squares);
        Add(piece).Shrink(0.1f, 0.15).Then(piece.Remove);
    }

    private Vector2 MiddleOf(IReadOnlyList<Square> squares) =>
        board.PointOf(squares.Average(at => at.SquareCol), squares.Average(at => at.SquareRow));
}
