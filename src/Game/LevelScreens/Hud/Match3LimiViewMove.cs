/*
 * Shows the remaining moves, and holds the number back while extra moves are still in the air.
 * Adding sends icons off through ObjJumpManager, and Changed asks for a redraw, which is skipped
 * until the last group has landed. A redraw reads the current count, so skipped changes are caught
 * up at once. Step changes refresh only the colour and the glow.
 */
using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The remaining moves. The last few beat like a heart.</summary>
public sealed class Match3LimiViewMove : HudPanel
{
    private const float BetweenIcons = 300;

    /// <summary>The delay of the warning sound in seconds. Without it, the sound of the match would drown out the warning.</summary>
    private const double WarningDelay = 0.25;

    private static readonly Colour Warm = Colour.Of("#d8283c");
    private static readonly Colour Ember = Colour.Of("#ff8a5cc0");

    private readonly Match3LimitsDataManager moves;
    private readonly Sprite lastFiveMoveBox;
    private readonly Label number;
    private readonly Stage stage;
    private readonly ObjJumpManager jumps;
    /// <summary>
    /// Counts calls of Fly whose icons have not all landed, not single icons, so overlapping groups
    /// each hold the number back.
    /// </summary>
    private int flyingGroups;

    public Match3LimiViewMove(Ui ui, MyCandyLevelMaster play) : base(ui.Stage, ui.Texts["Level/Moves"])
    {
        stage = ui.Stage;
        moves = play.Moves;
        lastFiveMoveBox = Add(new Sprite(stage.Gallery["effects/GlowYellow"]) { Place = new(155, 172), Size = new(280), Tint = Ember });
        number = Add(new Label(stage.Lettering, "", 164) { Place = new(155, 172), SingleLineWidth = 260 });
        jumps = Add(new ObjJumpManager(ui));
        moves.Adding += Fly;
        moves.Changed += Show;
        play.State.StepChanged += UpdateWarning;
        Life.AtEnd(() =>
        {
            moves.Adding -= Fly;
            moves.Changed -= Show;
            play.State.StepChanged -= UpdateWarning;
        });
        Show();
    }

    // Called on every step, because a win ends the warning.
    private void UpdateWarning(PlayStep _) => UpdateWarning();

    private void UpdateWarning()
    {
        number.Colour = moves.AreFewMovesLeft ? Warm : Ink.Cocoa;
        lastFiveMoveBox.IsVisible = moves is { AreFewMovesLeft: true, ShowFiveMove: true };
    }

    private void Show()
    {
        if (flyingGroups == 0) UpdateMoveLimitView();
    }

    /// <summary>New moves fly in side by side from the middle of the board, and are counted when all have landed.</summary>
    private void Fly(IReadOnlyList<int> amounts)
    {
        // Must come before JumpTogether, which calls the callback at once for an empty list. The
        // count then goes from 0 to 1 and back to 0, and Show still draws.
        flyingGroups++;
        jumps.JumpTogether([.. amounts.Select(Flight)], () =>
        {
            flyingGroups--;
            Show();
        });

        MoverData Flight(int amount, int index)
        {
            // Centres the row on the middle of the stage: three amounts get the offsets -300, 0
            // and 300, two get -150 and 150. Dividing by 2f keeps the half.
            var fromMiddle = (index - (amounts.Count - 1) / 2f) * BetweenIcons;
            // The icon swells and rests for StartDelay before it jumps, so the jump gets only what
            // is left of FlightTime.
            var jumpSeconds = Match3LimitsDataManager.FlightTime - ObjJumpManager.StartDelay;
            return new(
                JumpObjType.Move, amount, startPos: new(Stage.Width / 2 + fromMiddle, Stage.Height / 2), targetPos: ToSurface(number.Place),
                speed: jumpSeconds);
        }
    }

    private void UpdateMoveLimitView()
    {
        var text = moves.GetRemainingMoves.ToString(CultureInfo.InvariantCulture);
        if (number.Text == text) return;
        // The text is empty only before the first write, so the number does not beat when the
        // level opens.
        var isFirst = number.Text.Length == 0;
        number.Text = text;
        UpdateWarning();
        if (!isFirst) Shake();
    }

    private void Shake()
    {
        if (!moves.AreFewMovesLeft)
        {
            number.Grow(1.12f, 0.06).Then().Shrink(1, 0.16, AutoEase.BackOut);
            return;
        }
        Clock.After(WarningDelay, () => stage.Sound("FewMoves"), Life);
        number.Grow(1.25f, 0.1).Then().Shrink(1, 0.12).Then().Grow(1.15f, 0.1).Then().Shrink(1, 0.25, AutoEase.BackOut);
    }
}
