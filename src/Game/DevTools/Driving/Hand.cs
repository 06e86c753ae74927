using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Presses, drags and types through the same door as the window.</summary>
internal sealed class Hand(InputRouter input, Eyes eyes, Watch watch)
{
    /// <summary>A player looks at what has come before he acts, and at what he has done before he goes on.</summary>
    public const double Glance = 0.6;

    /// <summary>A panel may be deaf while it makes its entrance.</summary>
    private const double Entrance = 1.6;

    private const double ScrollTime = 0.4;

    /// <summary>Presses the front-most control that is called so, once it is there.</summary>
    public void Press(string words)
    {
        var end = watch.Now + Watch.Patience;
        var nextSearch = watch.Now;
        for (var hasWaited = false; ; hasWaited = true)
        {
            if (!input.Blocks.Any)
            {
                if (Find(words) is null && watch.Now >= nextSearch)
                {
                    LeafTo(words);
                    nextSearch = watch.Now + 2;
                }
                if (Find(words) is not null) Read(hasWaited ? Glance : 0);
                if (Find(words) is { } control && Press(control)) break;
            }
            if (watch.Now >= end) throw new DriveException(WhyNot(words));
            watch.Pass(Watch.Tick);
        }
        watch.Pass(Glance);
    }

    /// <summary>Presses it if it is there now.</summary>
    public void Try(string words)
    {
        if (Find(words) is not null) Read(0);
        if (Find(words) is { } control && Press(control)) watch.Pass(Glance);
    }

    /// <summary>False when it can't be reached, not even by scrolling, or is too new to be pressed.</summary>
    public bool Press(Control control)
    {
        if (eyes.SpotOn(control) is null)
        {
            InputRouter.Reveal(control);
            watch.Pass(ScrollTime);
        }
        if (input.Blocks.Any || !control.IsOnStage || eyes.SpotOn(control) is not { } spot || !input.TakesPress(control, spot))
            return false;
        Tap(spot);
        return true;
    }

    public void Tap(Vector2 place)
    {
        input.Take(new Pointer(PointerPhase.Down, place));
        input.Take(new Pointer(PointerPhase.Up, place));
    }

    /// <summary>Presses a square of the board in front, and lets go there or on another.</summary>
    public void Tap(MyBoardItemSquarePosition from, MyBoardItemSquarePosition? to)
    {
        if (input.FrontToBack().OfType<ISquares>().FirstOrDefault() is not { } board)
            throw new DriveException($"There is no board. {Choice()}");
        var start = board.SurfaceOf(from.SquareCol, from.SquareRow);
        if (to is var (x, y)) Drag(start, board.SurfaceOf(x, y) - start);
        else Tap(start);
        watch.Pass(Glance);
    }

    public void Strike(KeyPress key)
    {
        input.Take(key);
        watch.Pass(Glance);
    }

    public void Drag(Vector2 from, Vector2 way)
    {
        const int frames = 4;
        input.Take(new Pointer(PointerPhase.Down, from));
        for (var i = 1; i <= frames; i++)
        {
            watch.Pass(2 * Clock.Frame);
            input.Take(new Pointer(PointerPhase.Move, from + way * i / frames));
        }
        input.Take(new Pointer(PointerPhase.Up, from + way));
    }

    public void Strike(Key key) => input.Take(new KeyPress(key));

    public void Back()
    {
        Read(input.Blocks.Any && watch.Until(() => !input.Blocks.Any) ? Glance : 0);
        Strike(Key.Escape);
        watch.Pass(Glance);
    }

    public void Type(string text)
    {
        if (!watch.Until(() => !input.Blocks.Any && input.Focus is TextField))
            throw new DriveException($"No field has the focus: press one first. {Choice()}");
        input.Take(new TypedText(text));
        watch.Pass(Glance);
    }

    /// <summary>Waits so long at least, and until the newest panel has made its entrance.</summary>
    public void Read(double seconds) => watch.Pass(Math.Max(seconds, watch.PanelOpenedAt + Entrance - watch.Now));

    /// <summary>What can be pressed, for whoever asked for something else.</summary>
    public string Choice() => eyes.Pressable().Select(offer => $"\"{offer.Title}\"").Distinct().ToList() is { Count: > 0 } titles
        ? $"These can be pressed: {string.Join(", ", titles)}."
        : "Nothing can be pressed.";

    // What is in view goes before what has to be fetched.
    private Control? Find(string words) => eyes.Pressable().Where(offer => offer.IsCalled(words)).Select(offer => offer.Control)
        .OrderBy(control => eyes.SpotOn(control) is null).FirstOrDefault();

    /// <summary>A long list has only the rows that are seen. It stays where the words are, or else where it was.</summary>
    private void LeafTo(string words)
    {
        foreach (var list in eyes.Lists())
        {
            var before = list.Offset;
            var page = Math.Max(1, (list.IsHorizontal ? list.Width : list.Height) / 2);
            for (var offset = 0f; offset < list.End + page; offset += page)
            {
                list.Offset = offset;
                if (eyes.Offers().Exists(offer => offer.Control.IsEnabled && offer.IsCalled(words)) && Find(words) is not null) return;
            }
            list.Offset = before;
        }
    }

    private string WhyNot(string words)
    {
        var reason = input.Blocks.Any ? $"The input is held by {string.Join(", ", watch.Blockers)}."
            : eyes.Offers().Exists(offer => !offer.Control.IsEnabled && offer.IsCalled(words)) ? $"\"{words}\" is switched off."
            : $"There is no \"{words}\" to press.";
        return $"{reason} {Choice()}";
    }
}
