/*
 * Shows a strip of banners through a clipped window and moves it by a timer or by the player's
 * finger. Both ways write Position, whose setter places the banners and hides those outside the
 * window. Each ends in SnapTo, which slides to a whole banner, pauses, then lights its dot and
 * picks the next one. A drag cancels the timer, and its end starts it again once the snap has
 * settled.
 */
using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Banners that change by themselves and can be dragged, with a dot for each below them.</summary>
public sealed class AutoScrollManger : Control
{
    private const double AutoSnapSeconds = 0.35;
    private const double DragSnapSeconds = 0.5;
    private const double SecondsAfterSnap = 0.2;
    private const float DotsHeight = 44;
    private static readonly Colour HighlightedColor = Colour.White;
    private static readonly Colour DefaultColor = Colour.White.Fade(0.4f);

    /// <summary>The seconds for which each banner is shown.</summary>
    public double timeAfterAutoChange { get; init; } = 4;

    /// <summary>The banner whose dot is lit.</summary>
    public int Current { get; private set; }

    /// <summary>The position of the strip, counted in banners.</summary>
    public float Position
    {
        get;
        private set
        {
            // The inner Math.Max keeps the range valid without banners, because Math.Clamp throws
            // if its maximum is below its minimum.
            field = Math.Clamp(value, 0, Math.Max(0, pages.Count - 1));
            for (var i = 0; i < pages.Count; i++)
            {
                // With a width of 600 and a position of 1.25, banner 1 lies at -150, banner 2 at
                // 450, and banner 0 is hidden.
                pages[i].Place = Along * pageSize * (i - field);
                pages[i].IsVisible = MathF.Abs(i - field) < 1;
            }
        }
    }

    private Vector2 Along => isVertical ? Vector2.UnitY : Vector2.UnitX;

    private readonly IReadOnlyList<Node> pages;
    private readonly Vector2 pageSize;
    private readonly bool isVertical;
    private readonly Row dots;
    private Motion? snap;
    private Moment? nextChange;
    /// <summary>
    /// The position at which the current drag began, or null while nothing is dragged.
    /// </summary>
    private float? dragStart;

    /// <summary>The banner that the next automatic change shows. It starts at 0, so the first banner stays for two periods.</summary>
    private int currentIndex;

    /// <param name="height">The height of the banners, without the dots below them.</param>
    public AutoScrollManger(Ui ui, float width, float height, IReadOnlyList<Node> pages, bool isVertical = false)
    {
        this.pages = pages;
        this.isVertical = isVertical;
        pageSize = new(width, height);
        Name = "Banners";
        Size = new(width, height + DotsHeight);
        Clock = ui.Stage.Clocks.Real;
        var window = Add(new Node { Size = pageSize, Pivot = TopLeft, HidesOverflow = true });
        foreach (var page in pages) window.Add(page).Anchor = new(0.5f);
        dots = Add(new Row(Gap.Small, pages.Select(_ => new Row(Gap.None) { Size = new(20), Corner = 10 }))
        {
            IsVisible = pages.Count > 1,
            Anchor = new(0.5f, 1),
            Y = -DotsHeight / 2,
        });
        // Runs the setter although the value is already 0, since that spreads out the banners.
        Position = 0;
        UpdateDot(0);
        // Starts after the constructor, because an initializer may set timeAfterAutoChange.
        if (pages.Count > 1) nextChange = Clock.After(0, ScheduleChange, Life);
    }

    protected override bool Drags(Touch touch) => pages.Count > 1 && touch.HasMovedAlong(isVertical);

    protected override void PressMoves(Touch touch)
    {
        if (dragStart is null && !Drags(touch)) return;
        snap?.Stop();
        nextChange?.Cancel();
        dragStart ??= Position;
        // Dragging 300 to the left on a width of 600 raises the position by 0.5. The dot product
        // drops movement across the strip.
        Position = dragStart.Value - Vector2.Dot(touch.Way / pageSize, Along);
    }

    protected override void PressEnds(Touch touch) => PressBreaks();

    protected override void PressBreaks()
    {
        // A mere tap never set dragStart, so the timer runs on undisturbed.
        if (dragStart is null) return;
        dragStart = null;
        SnapTo((int)MathF.Round(Position, MidpointRounding.ToEven), DragSnapSeconds).Then(ScheduleChange);
    }

    /// <summary>
    /// The period includes the slide and pause of 0.55 seconds. It must be longer than that, or
    /// currentIndex has not advanced yet.
    /// </summary>
    private void ScheduleChange() => nextChange = Clock.After(timeAfterAutoChange, () =>
    {
        SnapTo(currentIndex, AutoSnapSeconds);
        ScheduleChange();
    }, Life);

    private Motion SnapTo(int page, double seconds)
    {
        var from = Position;
        snap?.Stop();
        snap = Begin().Change(seconds, t => Position = float.Lerp(from, page, (float)t), AutoEase.QuadOut);
        return snap.Then().Wait(SecondsAfterSnap).Then(() => UpdateCurrentIndex(page));
    }

    private void UpdateCurrentIndex(int page)
    {
        UpdateDot(page);
        // After the last of three banners, (2 + 1) % 3 gives 0, and the strip slides back past the
        // middle one.
        currentIndex = (page + 1) % pages.Count;
    }

    private void UpdateDot(int page)
    {
        Current = page;
        foreach (var (number, dot) in dots.Children.Cast<Row>().Index()) dot.Fill = number == page ? HighlightedColor : DefaultColor;
    }
}
