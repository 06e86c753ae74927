using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The board of a running level, as large as its room allows.</summary>
public sealed class BoardView : Node
{
    public BoardPlan Plan { get; }

    public BoardView(Level level, Stage stage, BurstLibrary bursts, Match3SoundController sounds, Vector2 room)
    {
        Plan = BoardPlan.Fit(level.Board.Width, level.Board.Height, room);
        Size = Plan.Size;
        var brush = new BoardBrush(Plan, new(stage.Gallery));
        Add(new BoardGround(level, brush) { Size = Size, Pivot = default, IsStill = true });
        Add(new BoardItems(level, brush));
        Add(new BoardFrame(level.Board, brush));
        Add(new BoardMarks(level, brush));
        Add(new BoardSparks(level, this, stage, bursts, sounds));
    }
}
