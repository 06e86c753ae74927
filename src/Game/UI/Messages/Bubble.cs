using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The speech bubble of <see cref="Ui.Bubble"/>. It points at an element and stays inside the surface. It closes at the next press, at
/// Escape, when its element disappears, and when a panel opens or closes.
/// </summary>
public sealed class Bubble : Control
{
    private const float MaxWidth = 860;
    private const float SafeEdge = 24;
    private const float TailLength = 34;
    private const float TailOverlap = 12;

    private const float ScaleToStartFrom = 0.6f;
    private const double ScaleDuration = 0.15;

    /// <summary>The smallest distance from the tail to a corner, because the corners are round.</summary>
    private const float TailFromCorner = 70;

    /// <summary>Whether the bubble is shown, and not closing yet.</summary>
    public bool IsShown => showing is { HasEnded: false };

    private readonly Ui ui;
    private readonly Column popupBoxRect;
    private readonly Sprite boxPointerArrow;
    private Life? showing;
    private Motion? motion;
    private double pressClosesFrom;
    private double closingDuration;

    internal Bubble(Ui ui)
    {
        this.ui = ui;
        Name = "Bubble";
        IsVisible = false;
        Order = 1;
        popupBoxRect = Add(new Column(Gap.Small)
        {
            Ground = ui.Art["ui/BubbleBox"],
            Padding = new(Gap.Large, Gap.Medium),
            MinSize = new(2 * TailFromCorner),
            MaxWidth = MaxWidth,
            Pivot = TopLeft,
        });
        boxPointerArrow = Add(new Sprite(ui.Art["ui/BubbleBoxTail"]));
        boxPointerArrow.Pivot = new(0.5f, TailOverlap / boxPointerArrow.Height);
        ui.Input.Touched += CloseAfterPress;
        ui.PanelOpened.Listen(_ => HidePopUp(), Life);
        ui.PanelClosed.Listen(_ => HidePopUp(), Life);
    }

    /// <summary>Shows any content beside an element, instead of what the bubble showed before.</summary>
    /// <param name="pressClosesAfter">The seconds during which a press doesn't close the bubble. They can be infinite.</param>
    public void Show(
        Node content, Node target, InfoPopUpLayoutType layout = InfoPopUpLayoutType.HORIZONTAL, double pressClosesAfter = 0,
        BubbleEntrance entrance = BubbleEntrance.Pop)
    {
        showing?.End();
        popupBoxRect.Refill(content);
        showing = new(Life);
        pressClosesFrom = Clock.Now + pressClosesAfter;
        IsVisible = true;
        IsSolid = true;
        closingDuration = entrance is BubbleEntrance.Note or BubbleEntrance.Unfold ? 0 : 0.2;
        motion = OnPlayPopInAnimation(entrance);
        if (entrance == BubbleEntrance.Pop) ui.Stage.Sound("xmassPassRewardButtonTap");
        if (entrance == BubbleEntrance.Glance) Clock.After(motion.Length + 2, () => OnPlayPopOutAnimation(0.12, AutoEase.Linear), showing);
        Clock.Run(Follow(target, layout), showing);
    }

    /// <summary>Shows a few words about an element: what it is, or why it is locked.</summary>
    public void ShowMessageAt(Words messageString, Node target) =>
        Show(new Label(ui.Stage.Lettering, messageString, TypeSize.Body) { Colour = Ink.Cocoa }, target, entrance: BubbleEntrance.Note);

    public void HidePopUp() => OnPlayPopOutAnimation(closingDuration, ease: null);

    protected override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        HidePopUp();
        return true;
    }

    private void CloseAfterPress(Vector2 place)
    {
        if (!IsShown || Clock.Now < pressClosesFrom) return;
        if (!Covers(place))
        {
            HidePopUp();
            return;
        }
        // A press on one of the bubble's buttons doesn't close the bubble. Any other press on the bubble must not reach what is behind, so
        // the bubble hides only after the press has been handled.
        if (ui.Input.At(place) is not Button) Clock.After(0, HidePopUp, showing);
    }

    private Motion OnPlayPopInAnimation(BubbleEntrance entrance)
    {
        Stretch = entrance switch
        {
            BubbleEntrance.Note => new(ScaleToStartFrom),
            BubbleEntrance.Unfold => new(1, 0.2f),
            _ => Vector2.Zero,
        };
        motion?.Stop();
        return entrance switch
        {
            BubbleEntrance.Rise => Grow(1, 0.2, AutoEase.QuadOut),
            BubbleEntrance.Note => Grow(1, ScaleDuration, AutoEase.BackOut),
            BubbleEntrance.Unfold => Grow(1, 0.4, AutoEase.BackOut),
            BubbleEntrance.Glance => Begin().Wait(0.12).Then().Grow(1.3f, 0.15, AutoEase.Linear).Then().Shrink(1, 0.1, AutoEase.Linear),
            _ => Grow(1.1f, 0.2).Then().Shrink(1, 0.2),
        };
    }

    private void OnPlayPopOutAnimation(double seconds, Easer? ease)
    {
        if (!IsShown) return;
        showing!.End();
        IsSolid = false;
        motion?.Stop();
        motion = Shrink(0, seconds, ease).Then(OnPopOutAnimationOver);

        void OnPopOutAnimationOver()
        {
            IsVisible = false;
            popupBoxRect.Refill();
        }
    }

    private IEnumerable<Wait> Follow(Node target, InfoPopUpLayoutType layout)
    {
        var isAboveOrBelow = layout == InfoPopUpLayoutType.HORIZONTAL;
        while (target is { IsOnStage: true, IsVisible: true, Life.HasEnded: false })
        {
            StandBeside(target, axis: isAboveOrBelow ? Vector2.UnitY : Vector2.UnitX);
            yield return Wait.Frames(1);
        }
        HidePopUp();
    }

    private void StandBeside(Node target, Vector2 axis)
    {
        var surface = ui.Stage.Root.Size;
        var targetMiddle = target.ToSurface(target.Size / 2);
        var halfTarget = Vector2.Abs(target.ToSurface(target.Size) - targetMiddle);
        // The bubble is on the side of its target that faces the middle of the surface.
        var isBelowOrRight = Vector2.Dot(targetMiddle, axis) <= Vector2.Dot(surface / 2, axis);
        var fromTarget = isBelowOrRight ? axis : -axis;
        Size = popupBoxRect.Size;

        var safeEdge = new Vector2(SafeEdge);
        var wantedCorner = targetMiddle + fromTarget * (halfTarget + new Vector2(TailLength) + Size / 2) - Size / 2;
        var corner = Vector2.Max(safeEdge, Vector2.Min(wantedCorner, surface - Size - safeEdge));

        // The tail is on the edge that faces the target, as close to the target's middle as the round corners allow.
        var otherAxis = Vector2.One - axis;
        var alongEdge = Vector2.Clamp(targetMiddle - corner, new(TailFromCorner), Size - new Vector2(TailFromCorner));
        var facingEdge = isBelowOrRight ? Vector2.Zero : Size;
        boxPointerArrow.Place = otherAxis * alongEdge + axis * facingEdge;
        boxPointerArrow.Turn = fromTarget switch { { Y: > 0 } => 180, { X: > 0 } => 270, { X: < 0 } => 90, _ => 0 };

        // The bubble grows out of the tip of its tail.
        var tip = boxPointerArrow.Place - fromTarget * TailLength;
        Pivot = tip / Size;
        Place = corner + tip;
    }
}
