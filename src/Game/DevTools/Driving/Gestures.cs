using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Presses, drags and types through the same input as the window.</summary>
internal sealed class Gestures(InputRouter input, StageReader reader, GameRunner runner)
{
    /// <summary>The seconds that a player takes to look at a new screen, or at the result of an action.</summary>
    public const double ReactionTime = 0.6;

    /// <summary>A panel may ignore presses for this many seconds after it opens.</summary>
    private const double OpeningTime = 1.6;

    private const double ScrollTime = 0.4;

    /// <summary>The seconds between two searches of the lists for a control that isn't there yet.</summary>
    private const double SearchInterval = 2;

    /// <summary>Waits for a control with these words or this name, and presses it.</summary>
    public void Press(string words)
    {
        var end = runner.Now + GameRunner.MaxWait;
        var nextSearch = runner.Now;
        for (var isFirstTry = true; ; isFirstTry = false)
        {
            if (!input.Blocks.Any)
            {
                if (Find(words) is null && runner.Now >= nextSearch)
                {
                    ScrollTo(words);
                    nextSearch = runner.Now + SearchInterval;
                }

                // Players need time to notice a control that wasn't there at first. It may disappear during the pause.
                if (Find(words) is not null) PauseToRead(minSeconds: isFirstTry ? 0 : ReactionTime);
                var isPressed = false;
                if (Find(words) is { } control) isPressed = Press(control);
                if (isPressed) break;
            }
            if (runner.Now >= end) throw new DriveException(WhyNot(words));
            runner.PassTime(GameRunner.Tick);
        }
        runner.PassTime(ReactionTime);
    }

    /// <summary>Presses the control with these words or this name if it is there already.</summary>
    public void Try(string words)
    {
        if (Find(words) is not null) PauseToRead(minSeconds: 0);
        var isPressed = false;
        if (Find(words) is { } control) isPressed = Press(control);
        if (isPressed) runner.PassTime(ReactionTime);
    }

    /// <summary>Scrolls to the control if necessary, and presses it. Returns false if the control can't take the press now.</summary>
    public bool Press(Control control)
    {
        if (reader.SpotOn(control) is null)
        {
            InputRouter.Reveal(control);
            runner.PassTime(ScrollTime);
        }
        if (input.Blocks.Any || !control.IsOnStage || reader.SpotOn(control) is not { } spot || !input.TakesPress(control, spot))
            return false;
        Tap(spot);
        return true;
    }

    public void Tap(Vector2 place)
    {
        input.Take(new Pointer(PointerPhase.Down, place));
        input.Take(new Pointer(PointerPhase.Up, place));
    }

    /// <summary>Presses a square of the board in front, and releases there or on another square.</summary>
    public void Tap(MyBoardItemSquarePosition from, MyBoardItemSquarePosition? to)
    {
        if (input.FrontToBack().OfType<IBoardControl>().FirstOrDefault() is not { } board)
            throw new DriveException($"There is no board. {Choice()}");
        var start = board.SurfaceOf(from.SquareCol, from.SquareRow);
        if (to is { } end) Drag(start, board.SurfaceOf(end.SquareCol, end.SquareRow) - start);
        else Tap(start);
        runner.PassTime(ReactionTime);
    }

    /// <summary>Presses a key, and gives the player time to look at the result.</summary>
    public void PressKey(KeyPress key)
    {
        input.Take(key);
        runner.PassTime(ReactionTime);
    }

    /// <summary>Presses a key without waiting afterwards.</summary>
    public void PressKey(Key key) => input.Take(new KeyPress(key));

    public void Drag(Vector2 from, Vector2 distance)
    {
        const int steps = 4;
        input.Take(new Pointer(PointerPhase.Down, from));
        for (var i = 1; i <= steps; i++)
        {
            runner.PassTime(2 * Clock.Frame);
            input.Take(new Pointer(PointerPhase.Move, from + distance * i / steps));
        }
        input.Take(new Pointer(PointerPhase.Up, from + distance));
    }

    public void Back()
    {
        var hasWaited = false;
        if (input.Blocks.Any) hasWaited = runner.Until(() => !input.Blocks.Any);
        PauseToRead(minSeconds: hasWaited ? ReactionTime : 0);
        input.Take(new KeyPress(Key.Escape));
        runner.PassTime(ReactionTime);
    }

    public void Type(string text)
    {
        var canType = runner.Until(() => !input.Blocks.Any && input.Focus is TextField);
        if (!canType) throw new DriveException($"No field has the focus: press one first. {Choice()}");
        input.Take(new TypedText(text));
        runner.PassTime(ReactionTime);
    }

    /// <summary>Waits at least this many seconds, and until the newest panel takes presses.</summary>
    public void PauseToRead(double minSeconds) =>
        runner.PassTime(Math.Max(minSeconds, runner.PanelOpenedAt + OpeningTime - runner.Now));

    /// <summary>Names everything that can be pressed, for error messages.</summary>
    public string Choice() => reader.Pressable().Select(offer => $"\"{offer.Title}\"").Distinct().ToList() is { Count: > 0 } titles
        ? $"These can be pressed: {string.Join(", ", titles)}."
        : "Nothing can be pressed.";

    // Controls in view come before those that have to be scrolled to.
    private Control? Find(string words) => reader.Pressable().Where(offer => offer.IsCalled(words)).Select(offer => offer.Control)
        .OrderBy(control => reader.SpotOn(control) is null).FirstOrDefault();

    /// <summary>Scrolls through the lists until the words appear, because a long list contains only the rows in view.</summary>
    private void ScrollTo(string words)
    {
        foreach (var list in reader.Lists())
        {
            var before = list.Offset;
            var step = Math.Max(1, (list.IsHorizontal ? list.Width : list.Height) / 2);
            for (var offset = 0f; offset < list.End + step; offset += step)
            {
                list.Offset = offset;

                // Find is slow, because it looks for a free spot on every control. So the names are compared first.
                if (reader.Offers().Exists(offer => offer.Control.IsEnabled && offer.IsCalled(words)) && Find(words) is not null) return;
            }
            list.Offset = before;
        }
    }

    private string WhyNot(string words)
    {
        var reason = input.Blocks.Any ? $"The input is held by {string.Join(", ", runner.Blockers)}."
            : reader.Offers().Exists(offer => !offer.Control.IsEnabled && offer.IsCalled(words)) ? $"\"{words}\" is switched off."
            : $"There is no \"{words}\" to press.";
        return $"{reason} {Choice()}";
    }
}
