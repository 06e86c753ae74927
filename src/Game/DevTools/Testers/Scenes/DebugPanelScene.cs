/*
 * Puts a propeller on a square through the level tab: a tap chooses the tool, a press and release
 * on the board uses it once, and then the mode must be back at Swap.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Input;

namespace Dornapel.Game.DevTools;

public sealed class DebugPanelScene : TesterScene
{
    protected override void Build()
    {
        OpenLevel(DebugTab.Level);
        var visit = Tools.Debug.Visit!;
        // Picked once, so that the tap and the check after it refer to the same square.
        var square = visit.Play.Level.Board.First(square => square.HasDropItem);

        Step("choose the propeller", () => Tap("Propeller"));
        Step("tap a square", () =>
        {
            var place = visit.Screen.Board.SquarePositionToRealGlobalPosition(square.Pos);
            Point(PointerPhase.Down, place);
            Point(PointerPhase.Up, place);
        });
        Expect("it lies there", () => square.Drop?.Type == DropItemType.Propeller);
        Expect("the next tap swaps again", () => Tools.Debug.Match3DebugActionMod == Match3DebugActionMod.Swap);
    }
}
