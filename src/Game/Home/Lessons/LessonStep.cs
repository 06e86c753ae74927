using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>One step of a lesson: the dark with a hole in it, a hand, some words, and the way out.</summary>
public sealed class LessonStep : Popup
{
    private const float Around = 28;

    /// <summary>What goes on: the hole itself, or the button under the words.</summary>
    public Control Next { get; }

    public Button SkipButton { get; }

    private readonly Node hand;
    private readonly Node words;

    /// <param name="isPressed">The player has to press the target, and that press is passed on to it.</param>
    public LessonStep(Ui ui, Node? target, Words? text, bool isPressed, Action skip) : base(ui)
    {
        (Name, IsSilent, Animation, AnimationDuration) = ("Lesson", true, SelectPopupAnimation.Fade, 0.2);
        Dark.Colour = Colour.Of("#2a0a30b3");
        hand = Body.Add(new Node { IsVisible = isPressed, Order = 1 });
        var finger = hand.Add(new Sprite(ui.Art["ui/Hand"]) { Size = new(180), Pivot = new(0.17f, 0.09f), Clock = Clock });
        finger.MoveTo(26, 44, 0.5, AutoEase.SineInOut).Then().MoveTo(0, 0, 0.5, AutoEase.SineIn).Loop();
        var goOn = isPressed ? null : ui.MainButton(Texts["Button/Continue"], Close, 420);
        words = Body.Add(new Column(Gap.Medium, text is null ? null : ui.Text(text, TypeSize.Large), goOn)
        {
            Ground = ui.Art["ui/PanelSmall"],
            Width = 860,
            Padding = 52,
            Place = Size / 2,
            IsVisible = text is not null,
        });
        Next = (Control?)goOn ?? Body.Add(Hole());

        // Who tries the usual way out leaves the lesson.
        SkipButton = Body.Add(new TextButton(Stage, Tint.Blue, Texts["Button/Skip"], 270, 96) { Name = "Close", Place = new(910, 230) });
        SkipButton.Pressed += skip;
        Clock.Run(Following(), Life);

        TouchAreaDetector Hole()
        {
            var hole = new TouchAreaDetector
            { Name = target!.Name.Length > 0 ? target.Name : "Here", IsMain = true, Pivot = default, Sound = "ButtonClick" };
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
            while (target is { Life.HasEnded: false } && Follow(target, isPressed)) yield return Wait.Frames(1);
            if (IsOpen && target is not null) skip();
        }
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        words.Scale = 0.6f;
        words.Grow(1, 0.25, AutoEase.BackOut);
    }

    protected override void Back()
    {
    }

    private bool Follow(Node lifted, bool isPressed)
    {
        if (IsClosing) return false;
        var (from, to) = (lifted.ToSurface(default) - new Vector2(Around), lifted.ToSurface(lifted.Size) + new Vector2(Around));
        Dark.Holes = [new(from.X, from.Y, to.X - from.X, to.Y - from.Y, 60)];
        if (isPressed) (Next.Place, Next.Size) = (from, to - from);
        hand.Place = Vector2.Lerp(from, to, 0.62f);
        hand.Stretch = new(hand.X > Width - 180 ? -1 : 1, 1);
        var clear = words.Height / 2 + Gap.Large;
        var isAbove = from.Y > Height - to.Y;
        words.Y = Math.Clamp(isAbove ? from.Y - clear : to.Y + clear + (isPressed ? 130 : 0), clear, Height - clear);
        SkipButton.Place = new(to.X > 800 && from.Y < 300 ? 150 : 930, 230);
        return true;
    }
}
