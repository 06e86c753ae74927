/*
 * Listens for refused boosters and hangs a speech bubble with the reason from the board. A changed
 * selection removes the bubble early. Both handlers are detached when the node's life ends.
 */
using Dornapel.Game.Board;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Explains below a square why the booster can't be used there. The player can press through the words.</summary>
internal sealed class BoosterRefusals : Node
{
    private const double SecondsToRead = 1.8;

    private SpeechBubble? shown;

    public BoosterRefusals(Stage stage, InLevelBoosters boosters, BoardView board)
    {
        boosters.Refused += Show;
        boosters.SelectionChanged += Hide;
        Life.AtEnd(() =>
        {
            boosters.Refused -= Show;
            boosters.SelectionChanged -= Hide;
        });

        void Show(MyBoardItemSquarePosition pos, BoosterRefusal reason)
        {
            // Removes the previous bubble first, so that two refusals in a row don't overlap.
            Hide();
            var bubble = Add(new SpeechBubble(stage, stage.Texts[$"BoosterRefusal/{reason}"]));
            shown = bubble;
            bubble.HangFrom(board.SurfaceOf(pos.SquareCol, pos.SquareRow - 0.4));
            bubble.Begin().Wait(SecondsToRead).FadeOut(0.2);
        }
    }

    private void Hide()
    {
        // Does nothing before the first refusal, when there is no bubble yet.
        shown?.Remove();
        shown = null;
    }
}
