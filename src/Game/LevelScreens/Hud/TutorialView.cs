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

    /// <summary>The frame of the board stays dark beside a bright square.</summary>
    private const float HoleGap = 8;

    /// <summary>Where the finger tip lies in the picture of the hand.</summary>
    private static readonly Vector2 FingerTip = new(22 / 128f, 12 / 128f);
    private static readonly Colour Night = Colour.Of("#2a0a3099");

    private readonly Stage stage;
    private readonly Match3TutorialController lesson;
    private readonly PlayScreen screen;
    private readonly List<Node> shown = [];
    private Node? covered;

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
        covered?.FadeIn(FadeTime);
        covered = null;
        if (lesson.Shown is not { } step) return;
        if (!step.IsFree) Darken(step);
        var hand = step.Swap is var (from, to) ? Swipe(from, to, step.Carried)
            : step.Arrow is { } pos ? Tap(pos)
            : null;
        if (hand is not null) hand.Turn = step.Angle;
        else if (step.Booster != Match3BoosterType.None) Point(ButtonOf(step.Booster), down: true);
        else if (step.ShowsMoves) Point(screen.Moves, down: false);
        else if (step.ShowsTargets) Point(screen.Targets, down: false);
        if (step.Text != "") Say(step);
        if (step is { CanSkip: true, IsFree: false }) Add(new TextButton(stage, Tint.Blue, stage.Texts["Button/Skip"], 180, 76), 966, 1538).Pressed += lesson.SkipTutorial;
    }

    private void Darken(TutorialModel step)
    {
        // The baker stays bright: the dark leaves her out in front, and is laid behind her. It has no size of its own there, only the rest.
        var chef = screen.Chef.FindSight().ToList();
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

    private Sprite NewHand() => new(stage.Gallery["ui/Hand"]) { Size = new(190), Pivot = FingerTip };

    /// <summary>An arrow from above or from below.</summary>
    private void Point(Node thing, bool down)
    {
        var side = down ? -1 : 1;
        var place = thing.ToSurface(thing.Size / 2) + new Vector2(0, side * (thing.Height / 2 + 70));
        var arrow = Add(new Sprite(stage.Gallery["ui/Arrow"]) { Size = new(150), Turn = down ? -90 : 90 }, place.X, place.Y);
        arrow.Begin().MoveBy(0, side * Bob, 0.5, AutoEase.SineInOut).Then().MoveBy(0, -side * Bob, 0.5, AutoEase.SineInOut).Loop();
    }

    private void Say(TutorialModel step)
    {
        // Beside her mouth, in place of the panel that she does not speak of.
        covered = step.ShowsMoves ? screen.Targets : screen.Moves;
        covered.FadeOut(FadeTime);
        var bubble = Add(new TutorialBubble(stage, stage.Texts[step.Text], step.ShowsMoves, step.IsRead && !step.IsFree), covered.X, 0);
        bubble.Y = Math.Max(bubble.Height / 2 + 16, screen.Chef.Y - 150 - bubble.Height / 2);
        bubble.Pressed += lesson.PressBubble;
        stage.Sound("OpeningPopUp");
    }

    private BoosterButton ButtonOf(Match3BoosterType type) => screen.Boosters.First(button => button.BoosterType == type);

    private Vector2 PlaceOf(MyBoardItemSquarePosition pos) => screen.Board.SurfaceOf(pos.SquareCol, pos.SquareRow);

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
