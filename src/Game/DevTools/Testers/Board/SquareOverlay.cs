/*
 * Draws a debug view over each square of the board and passes a tap to the tester's chosen action.
 * The constructor puts a tap-catching control on the board and starts an endless loop on the real
 * clock. That loop creates the views as it meets new squares, keeps them in a dictionary, and
 * moves, scales and fills them each round. Taps take a separate path: they find the nearest square
 * and need no view, so they also work while the overlay is hidden.
 */
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Shows the state of each square, and applies the tester's chosen action to a tapped square.</summary>
internal sealed class SquareOverlay : Node
{
    private readonly TesterTools tools;
    private readonly MyCandyLevelMaster play;
    private readonly BoardView board;
    private readonly Dictionary<MyBoardItemSquareModel, MyBoardItemSquareDebugView> views = [];

    public SquareOverlay(TesterTools tools, LevelVisit visit)
    {
        this.tools = tools;
        play = visit.Play;
        board = visit.Screen.Board;
        Pivot = TopLeft;
        var taps = board.Add(new Taps(Tap) { Name = "Squares", Size = board.Size, Pivot = TopLeft, Order = int.MaxValue });
        // While the action is a swap, taps reach the board below.
        tools.Bench.When(() => tools.Debug.Match3DebugActionMod != Match3DebugActionMod.Swap, taps);
        tools.App.Game.Clocks.Real.Run(Follow(), Life);
    }

    private IEnumerable<Wait> Follow()
    {
        var debug = tools.Debug;
        while (true)
        {
            // When both switches are off, the node hides as a whole and the loop below gets an
            // empty list, so no square is visited.
            IsVisible = debug.enableCandySquareDebug || debug.enablePropellerTargetDebug;
            foreach (var square in IsVisible ? play.Level.Board.GetAllSquares : [])
            {
                if (!views.TryGetValue(square, out var view))
                {
                    view = Add(new MyBoardItemSquareDebugView(tools.Bench));
                    views[square] = view;
                }
                // A square that isn't shown keeps its hidden view, which is used again if the
                // square becomes active.
                view.IsVisible = square.IsBase && play.Level.Board.IsActive(square);
                if (!view.IsVisible) continue;
                view.Place = board.SquarePositionToRealGlobalPosition(square.Pos);
                view.Scale = board.Plan.Square / view.Width;
                view.Show(play, square, debug.enablePropellerTargetDebug);
            }
            // While visible, the views must follow the board in every frame. While hidden, only
            // the switches matter, so a look every 6 frames is enough.
            yield return Wait.Frames(IsVisible ? 1 : 6);
        }
    }

    private void Tap(Vector2 place)
    {
        // The nearest centre wins, so a tap between squares still picks one. The board must hold
        // at least one square, because MinBy gives null for an empty one.
        var square = play.Level.Board.MinBy(square => Vector2.Distance(place, board.SquarePositionToRealGlobalPosition(square.Pos)))!;
        tools.Bench.Do(() =>
        {
            var isDone = tools.Debug.Tap(square.Pos);
            if (!isDone) tools.Bench.ShowToast($"{square.Pos} can't take that now.", ToastMessageType.Warning);
        });
    }

    private sealed class Taps(Action<Vector2> tap) : Control
    {
        /// <summary>
        /// Uses the point where the touch began, so a finger that slides before lifting still picks
        /// the square it first pressed.
        /// </summary>
        protected override void PressEnds(Touch touch) => tap(touch.Start);
    }
}
