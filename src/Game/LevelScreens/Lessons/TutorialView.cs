using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play.Lessons;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the steps of a lesson: the rest of the screen goes dark, a hand shows the move, and the baker explains it.</summary>
public sealed class TutorialView : Node
{
    private const double FadeTime = 0.15;

    /// <summary>The fade time of the baker's words and of the arrow, in seconds.</summary>
    private const double SlowFadeTime = 0.25;

    /// <summary>Keeps the frame of the board dark beside a bright square.</summary>
    private const float HoleGap = 8;

    private static readonly Colour Night = Colour.Of("#2a0a3099");

    private readonly Stage stage;
    private readonly Match3TutorialController lesson;
    private readonly PlayScreen screen;
    private readonly List<Node> shown = [];

    public TutorialView(Stage stage, Match3TutorialController lesson, PlayScreen screen)
    {
        this.stage = stage;
        this.lesson = lesson;
        this.screen = screen;
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
        lesson.Changed += Show;
        Life.AtEnd(() => lesson.Changed -= Show);
    }

    private void Show()
    {
        Clear();
        if (lesson.Shown is not { } step) return;
        if (!step.IsFree) ShowFade(step);
        var guide = ShowGuide(step);
        if (guide is not null) guide.Turn += step.arrowAngle;
        else if (step.Booster != Match3BoosterType.None) FadeInArrow(ButtonOf(step.Booster), down: true);
        else if (step.highlightMoves) FadeInArrow(screen.Moves, down: false);
        else if (step.highlightTargets) FadeInArrow(screen.Targets, down: false);
        if (step.bubbleTranslationKey != "") FadeInBubble(step);
        if (step.skipVisible) ActivateSkipIcon();
    }

    /// <summary>Shows the hand or the arrow on the board, or returns null if the step has neither.</summary>
    private Node? ShowGuide(TutorialModel step)
    {
        if (step.Swap is { } swap) return ShowSwapHand(swap.From, swap.To, step.itemType);
        if (step.arrowPosition is not { } pos) return null;
        // The hand shows the double press that fires a special sweet. Using a booster takes only one press, so an arrow is enough.
        var usesBooster = step.Target is not null;
        if (!usesBooster) return ShowDoubleClickHand(pos);
        return FadeInArrow(PlaceOf(pos), screen.Board.Plan.Square, down: false);
    }

    // The button covers the settings button, which no lesson explains.
    private void ActivateSkipIcon() =>
        Add(new TextButton(stage, Tint.Blue, stage.Texts["Button/Skip"], 240, 104), 944, 60).Pressed += lesson.SkipTutorial;

    private void Clear()
    {
        foreach (var old in shown)
        {
            // The bubble above the baker comes and goes with a bounce.
            if (old is TutorialBubbleHandler { IsAbove: true } bubble) bubble.ScaleDownBubble();
            old.FadeOut(old is TutorialBubbleHandler ? SlowFadeTime : FadeTime).Then(old.Remove);
        }
        shown.Clear();
    }

    private void ShowFade(TutorialModel step)
    {
        // tutorialFade leaves a hole for the baker. In this hole, roomFade darkens the room behind her.
        var bakerHole = GamePlayCharacterPlayAnimationManager.Sight;
        // A dim of size 0 is inverted: only its holes are dark.
        var roomFade = new Dim { Colour = Night, Holes = [bakerHole], Size = default, Order = PlayScreen.BehindChef };
        FadeIn(screen.Add(roomFade));
        List<Hole> maskItems = [.. MaskBoard(step.squarePositions), bakerHole];
        if (step is { Booster: not Match3BoosterType.None, Target: null }) maskItems.Add(HoleOf(ButtonOf(step.Booster)));
        if (step.highlightMoves) maskItems.Add(HoleOf(screen.Moves));
        if (step.highlightTargets) maskItems.Add(HoleOf(screen.Targets));
        var tutorialFade = Add(new Dim { Colour = Night, Holes = maskItems });
        FadeIn(tutorialFade);
    }

    private Node ShowSwapHand(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to, DropItemType carried)
    {
        var sweet = carried == DropItemType.None ? null : new Sprite(stage.Gallery[$"drops/{carried}"]);
        sweet?.Size = new(screen.Board.Plan.Square);
        var hand = FadeIn(Add(new TutorialHandSwapHandler(stage.Gallery, PlaceOf(from), sweet)));
        hand.LoopHandAnimation(PlaceOf(to));
        return hand;
    }

    private Node ShowDoubleClickHand(MyBoardItemSquarePosition pos)
    {
        var hand = FadeIn(Add(new TutorialDoubleTabHandController(stage.Gallery, PlaceOf(pos))));
        hand.LoopHandAnimation();
        return hand;
    }

    private void FadeInArrow(Node thing, bool down) => FadeInArrow(thing.ToSurface(thing.Size / 2), thing.Height, down);

    private TutorialArrowHandler FadeInArrow(Vector2 middle, float height, bool down)
    {
        var arrow = FadeIn(Add(new TutorialArrowHandler(stage.Gallery, middle, height, down)), SlowFadeTime);
        arrow.StartBobbing();
        return arrow;
    }

    private void FadeInBubble(TutorialModel step)
    {
        // While the player can make any move, the bubble must not hide a square, so it is above the baker.
        var bubble = new TutorialBubbleHandler(stage, stage.Texts[step.bubbleTranslationKey], step.HasBubbleToPress, isAbove: step.IsFree);
        var place = step.IsFree ? new(Stage.Width / 2, 4) : FindRoom(step, bubble.Size);
        Add(bubble, place.X, place.Y, SlowFadeTime).Pressed += lesson.PressBubble;
        if (bubble.IsAbove) bubble.ScaleUpBubble();
        bubble.PointTo(Stage.Width / 2);
        stage.Sound("OpeningPopUp");
    }

    /// <summary>
    /// Returns a place for the bubble below the baker. If it would hide a bright square or the hand, it moves sideways, or else further
    /// down.
    /// </summary>
    private Vector2 FindRoom(TutorialModel step, Vector2 bubbleSize)
    {
        const float bottomMargin = 25;
        const float middle = Stage.Width / 2;
        var top = GamePlayCharacterPlayAnimationManager.ShelfTop - 30;
        var halfSquare = screen.Board.Plan.Square / 2;
        var touched = new[] { step.Swap?.From, step.Swap?.To, step.arrowPosition }.OfType<MyBoardItemSquarePosition>();
        // The reach is the distance that a bright square or a hand extends to the right and down.
        var taken = step.squarePositions.Select(pos => (Place: PlaceOf(pos), Reach: halfSquare))
            .Concat(touched.Select(pos => (Place: PlaceOf(pos), Reach: TutorialHand.Length))).ToList();

        // The bubble fits beside the taken places if the gap around the middle is wide enough, and the tail still points at the baker.
        var sameHeight = taken.FindAll(thing => thing.Place.Y - halfSquare < top + bubbleSize.Y && thing.Place.Y + thing.Reach > top);
        var gapStart = sameHeight.Where(thing => thing.Place.X < middle)
            .Select(thing => thing.Place.X + thing.Reach).DefaultIfEmpty(0).Max();
        var gapEnd = sameHeight.Where(thing => thing.Place.X >= middle)
            .Select(thing => thing.Place.X - halfSquare).DefaultIfEmpty(Stage.Width).Min();
        if (gapEnd - gapStart > bubbleSize.X)
        {
            var x = Math.Clamp(middle, gapStart + bubbleSize.X / 2, gapEnd - bubbleSize.X / 2);
            if (Math.Abs(x - middle) < bubbleSize.X / 2 - SpeechBubble.TailRoom) return new(x, top);
        }

        foreach (var (place, reach) in taken.OrderBy(thing => thing.Place.Y))
        {
            var isBeside = place.X + reach < (Stage.Width - bubbleSize.X) / 2 || place.X - halfSquare > (Stage.Width + bubbleSize.X) / 2;
            if (!isBeside && place.Y - halfSquare < top + bubbleSize.Y) top = Math.Max(top, place.Y + reach);
        }
        return new(middle, Math.Min(top, Stage.Height - bubbleSize.Y - bottomMargin));
    }

    private Match3BoosterItem ButtonOf(Match3BoosterType type) => screen.Boosters.First(button => button.BoosterType == type);

    private Vector2 PlaceOf(MyBoardItemSquarePosition pos) => screen.Board.SquarePositionToRealGlobalPosition(pos);

    private IEnumerable<Hole> MaskBoard(IEnumerable<MyBoardItemSquarePosition> squares) => squares.Select(HoleOf);

    private Hole HoleOf(MyBoardItemSquarePosition pos)
    {
        var place = PlaceOf(pos);
        var side = screen.Board.Plan.Square - HoleGap;
        return new(place.X - side / 2, place.Y - side / 2, side, side, side * 0.16f);
    }

    private static Hole HoleOf(Node thing) => Hole.Over(thing, corner: 44);

    private T Add<T>(T node, float x, float y, double seconds = FadeTime) where T : Node
    {
        node.Place = new(x, y);
        return FadeIn(Add(node), seconds);
    }

    private T FadeIn<T>(T node, double seconds = FadeTime) where T : Node
    {
        shown.Add(node);
        node.Opacity = 0;
        node.FadeIn(seconds);
        return node;
    }
}
