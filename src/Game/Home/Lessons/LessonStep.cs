using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>One step of a lesson: a dark screen with a hole around the target, a hand, a text, and a button to skip the lesson.</summary>
public sealed class LessonStep : Popup
{
    private const float HolePadding = 28;
    private const double LoopDuration = 0.5;

    /// <summary>The control that leads to the next step: the hole itself, or the button under the text.</summary>
    public Control Next { get; }

    public Button SkipButton { get; }

    private readonly Node hintArrow;
    private readonly Sprite finger;
    private readonly Node dialogPanel;

    /// <param name="needsPress">Whether the player has to press the target. That press is passed on to it.</param>
    public LessonStep(Ui ui, Node? target, Words? hintText, bool needsPress, Action skip) : base(ui)
    {
        Name = "Lesson";
        PlayPopUpSound = false;
        FadeSeconds = 0.2;
        BlackBG.Colour = Colour.Of("#2a0a30b3");
        Closed += () => BlackBG.FadeOut(0.1);
        hintArrow = Body.Add(new Node { IsVisible = needsPress, Order = 1 });
        finger = hintArrow.Add(new Sprite(ui.Art["ui/Hand"]) { Size = new(180), Pivot = new(0.17f, 0.09f), Clock = Clock });
        finger.MoveTo(26, 44, LoopDuration, AutoEase.SineInOut).Then().MoveTo(0, 0, LoopDuration, AutoEase.SineIn).Loop();
        var hintContinueBtn = needsPress ? null : ui.MainButton(Texts["Button/Continue"], Close, 420);
        dialogPanel = Body.Add(new Column(Gap.Medium, hintText is null ? null : ui.Text(hintText, TypeSize.Large), hintContinueBtn)
        {
            Ground = ui.Art["ui/PanelSmall"],
            Width = 860,
            Padding = 52,
            Place = Size / 2,
            IsVisible = hintText is not null,
        });
        Next = (Control?)hintContinueBtn ?? Body.Add(Hole());

        // The name tells robots that this is the way out.
        SkipButton = Body.Add(new TextButton(Stage, Tint.Blue, Texts["Button/Skip"], 270, 96) { Name = "Close", Place = new(910, 230) });
        SkipButton.Pressed += skip;
        Clock.Run(Following(), Life);
        Stage.Sound("Toast");

        TouchAreaDetector Hole()
        {
            var hole = new TouchAreaDetector
            { Name = target!.Name.Length > 0 ? target.Name : "Here", IsMain = true, Pivot = TopLeft, Sound = "ButtonClick" };
            hole.Pressed += () =>
            {
                Close();
                (target as Button)?.Press();
                (target as RoomBubble)?.Press();
            };
            return hole;
        }

        IEnumerable<Wait> Following()
        {
            while (!IsClosing && target is { Life.HasEnded: false })
            {
                HighLightItem(target, needsPress);
                yield return Wait.Frames(1);
            }
            // The lesson can't go on if its target has gone.
            if (IsOpen && target is not null) skip();
        }
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        foreach (var part in (Node[])[dialogPanel, finger])
        {
            part.Scale = 0;
            part.Grow(1, 0.25, AutoEase.BackOut);
        }
    }

    /// <summary>Does nothing, because a lesson can be left only by its buttons.</summary>
    protected override void OnTryClose()
    {
    }

    private void HighLightItem(Node target, bool needsPress)
    {
        var from = target.ToSurface(default) - new Vector2(HolePadding);
        var to = target.ToSurface(target.Size) + new Vector2(HolePadding);
        BlackBG.Holes = [new(from.X, from.Y, to.X - from.X, to.Y - from.Y, 60)];
        if (needsPress)
        {
            Next.Place = from;
            Next.Size = to - from;
        }

        hintArrow.Place = Vector2.Lerp(from, to, 0.62f);
        // Near an edge, the hand points from the other side.
        var hasRoomBelow = hintArrow.Y < Height - 180;
        if (!hasRoomBelow) hintArrow.Y = float.Lerp(from.Y, to.Y, 0.38f);
        hintArrow.Stretch = new(hintArrow.X > Width - 180 ? -1 : 1, hasRoomBelow ? 1 : -1);

        // The text is on the side that has more room.
        var distance = dialogPanel.Height / 2 + Gap.Large;
        var isAbove = from.Y > Height - to.Y;
        var roomForHand = needsPress ? 130 : 0;
        var y = isAbove ? from.Y - distance : to.Y + distance + roomForHand;
        dialogPanel.Y = Math.Clamp(y, distance, Height - distance);

        var isAtSkipButton = to.X > 800 && from.Y < 300;
        SkipButton.Place = new(isAtSkipButton ? 150 : 930, 230);
    }
}
