using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The board of a running level, as large as its room allows.</summary>
public sealed class BoardView : Node
{
    public BoardPlan Plan { get; }

    public BoardView(Level level, Gallery gallery, Vector2 room)
    {
        Plan = BoardPlan.Fit(level.Board.Width, level.Board.Height, room);
        Size = Plan.Size;
        var pictures = new BoardPictures(gallery);
        Add(new BoardGround(level, Plan, pictures));
        Add(new BoardItems(level, Plan, pictures));
        Add(new BoardFrame(level.Board, Plan, pictures));
    }
}
