using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play.Lessons;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the steps of a lesson on the play screen: everything grows dark but what matters, a hand shows the move, the baker says a word.</summary>
public sealed class TutorialView : Node
{
    private const double FadeTime = 0.15;
    private const float Bob = 25;

    /// <summary>How far the hand reaches down from the tip of its finger.</summary>
    private const float HandLength = 190;

    /// <summary>The frame of the board stays dark beside a bright square.</summary>
    private const float HoleGap = 8;

    /// <summary>Where the finger tip lies in the picture of the hand.</summary>
    private static readonly Vector2 FingerTip = new(22 / 128f, 12 / 128f);
    private static readonly Colour Night = Colour.Of("#2a0a3099");

    private readonly Stage stage;
    private readonly Match3TutorialController lesson;
    private readonly PlayScreen screen;
    private readonly List<Node> shown = [];

    public TutorialView(Stage stage, Match3TutorialController lesson, PlayScreen screen)
    {
        (this.stage, this.lesson, this.screen) = (stage, lesson, screen);
        (Size, Pivot) = (new(Stage.Width, Stage.Height), default);
        lesson.Changed += Show;
        Life.AtEnd(() => lesson.Changed -= Show);
    }

    private void Show()
    {
        foreach (var old in shown) old.FadeOut(FadeTime).Then(old.Remove);
        shown.Clear();
        if (lesson.Shown is not { } step) return;
        if (!step.IsFree) Darken(step);
        var hand = step.Swap is var (from, to) ? Swipe(from, to, step.Carried)
            : step.Arrow is { } pos ? Tap(pos)
            : null;
        if (hand is not null) hand.Turn = step.Angle;
        else if (step.Booster != Match3BoosterType.None) Offer(step.Booster);
        else if (step.ShowsMoves) Point(screen.Moves, down: false);
        else if (step.ShowsTargets) Point(screen.Targets, down: false);
        if (step.Text != "") Say(step);
        // Over the settings, which are shut during a lesson: nothing is ever taught there.
        if (step is { CanSkip: true, IsFree: false })
            Add(new TextButton(stage, Tint.Blue, stage.Texts["Button/Skip"], 240, 104), 944, 60).Pressed += lesson.SkipTutorial;
    }

    private void Darken(TutorialModel step)
    {
        // The baker stays bright: the dark leaves her out in front, and is laid behind her. It has no size of its own there, only the rest.
        List<Hole> chef = [ChefView.Sight];
        FadeIn(screen.Add(new Dim { Colour = Night, Holes = chef, Size = default, Order = PlayScreen.BehindChef }));
        var holes = step.Lit.Select(HoleOf).Concat(chef).ToList();
        if (step is { Booster: not Match3BoosterType.None, Target: null }) holes.Add(HoleOf(ButtonOf(step.Booster)));
        if (step.ShowsMoves) holes.Add(HoleOf(screen.Moves));
        if (step.ShowsTargets) holes.Add(HoleOf(screen.Targets));
        FadeIn(Add(new Dim { Colour = Night, Holes = holes }));
    }

    private Node Swipe(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, DropItemType carried)
    {
        var (start, end) = (PlaceOf(from), PlaceOf(to));
        var hand = Add(new Node(), start.X, start.Y);
        if (carried != DropItemType.None) hand.Add(new Sprite(stage.Gallery[$"drops/{carried}"]) { Size = new(screen.Board.Plan.Square) });
        hand.Add(NewHand());
        hand.Begin().MoveTo(start.X, start.Y, 0).Wait(0.3).MoveTo(end.X, end.Y, 0.5, AutoEase.SineInOut).Wait(0.25).Loop();
        return hand;
    }

    private Node Tap(MyBoardItemSquarePosition pos)
    {
        var place = PlaceOf(pos);
        var hand = Add(new Node(), place.X, place.Y);
        var finger = hand.Add(NewHand());
        finger.Begin().MoveTo(34, 34, 0.35, AutoEase.SineInOut).Then().MoveTo(0, 0, 0.15, AutoEase.QuadIn).Wait(0.12).Loop();
        return hand;
    }

    private Sprite NewHand() => new(stage.Gallery["ui/Hand"]) { Size = new(HandLength), Pivot = FingerTip };

    /// <summary>An arrow from above or from below.</summary>
    private void Point(Node thing, bool down)
    {
        var side = down ? -1 : 1;
        var place = thing.ToSurface(thing.Size / 2) + new Vector2(0, side * (thing.Height / 2 + 70));
        var arrow = Add(new Sprite(stage.Gallery["ui/Arrow"]) { Size = new(150), Turn = down ? -90 : 90 }, place.X, place.Y);
        arrow.Begin().MoveBy(0, side * Bob, 0.5, AutoEase.SineInOut).Then().MoveBy(0, -side * Bob, 0.5, AutoEase.SineInOut).Loop();
    }

    /// <summary>The arrow at a booster, and over it what to do. The baker speaks only once it is in the hand.</summary>
    private void Offer(Match3BoosterType type)
    {
        var button = ButtonOf(type);
        Point(button, down: true);
        var words = new Heading(stage.Lettering, stage.Texts[$"Tutorial/take{type}"], 72, Ink.Berry) { Wraps = false };
        var reach = words.Width / 2 + 40;
        Add(words, Math.Clamp(button.X, reach, Stage.Width - reach), button.Y - 350);
    }

    private void Say(TutorialModel step)
    {
        // While the player is free to move, no square may be hidden.
        var bubble = new TutorialBubble(stage, stage.Texts[step.Text], step.IsRead, isAbove: step.IsFree);
        Add(bubble, Stage.Width / 2, step.IsFree ? 4 : FindRoom(step, bubble.Size)).Pressed += lesson.PressBubble;
        stage.Sound("OpeningPopUp");
    }

    /// <summary>Below the baker, and further down only where it would hide a bright square or the hand.</summary>
    private float FindRoom(TutorialModel step, Vector2 bubble)
    {
        var (top, half) = (ChefView.ShelfTop - 30, screen.Board.Plan.Square / 2);
        var touched = new[] { step.Swap?.From, step.Swap?.To, step.Arrow }.OfType<MyBoardItemSquarePosition>();
        var taken = step.Lit.Select(pos => (Place: PlaceOf(pos), Reach: half))
            .Concat(touched.Select(pos => (Place: PlaceOf(pos), Reach: HandLength)));
        foreach (var (place, reach) in taken.OrderBy(thing => thing.Place.Y))
        {
            var isBeside = place.X + reach < (Stage.Width - bubble.X) / 2 || place.X - half > (Stage.Width + bubble.X) / 2;
            if (!isBeside && place.Y - half < top + bubble.Y) top = Math.Max(top, place.Y + reach);
        }
        return Math.Min(top, Stage.Height - bubble.Y - Bob);
    }

    private BoosterButton ButtonOf(Match3BoosterType type) => screen.Boosters.First(button => button.BoosterType == type);

    private Vector2 PlaceOf(MyBoardItemSquarePosition pos) => screen.Board.SquarePositionToRealGlobalPosition(pos);

    private Hole HoleOf(MyBoardItemSquarePosition pos)
    {
        var (place, side) = (PlaceOf(pos), screen.Board.Plan.Square - HoleGap);
        return new(place.X - side / 2, place.Y - side / 2, side, side, side * 0.16f);
    }

    private static Hole HoleOf(Node thing) => Hole.Over(thing, corner: 44);

    private T Add<T>(T node, float x, float y) where T : Node
    {
        node.Place = new(x, y);
        FadeIn(Add(node));
        return node;
    }

    private void FadeIn(Node node)
    {
        shown.Add(node);
        node.Opacity = 0;
        node.FadeIn(FadeTime);
    }
}
