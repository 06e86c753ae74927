using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The baker behind the board: breathes, claps at great moves, worries at the last moves, cheers at the end.</summary>
internal sealed class ChefView : Sprite
{
    private const float Side = 404;
    private const float HalfWaist = 110;

    /// <summary>She does not sink into a notch that is deeper than this, in squares.</summary>
    private const int LowestStep = 3;
    private const double ClapTime = 1.6;
    private const double BlinkTime = 0.12;

    /// <summary>So many matches out of one move are worth applause.</summary>
    private const int Cascade = 4;

    private readonly MyCandyLevelMaster play;
    private readonly BoardView board;
    private readonly Picture idle;
    private readonly Picture blink;
    private readonly Picture clap;
    private readonly Picture worried;
    private readonly Picture cheer;
    private Moment? clapEnds;
    private bool isBlinking;
    private int matches;

    public ChefView(Stage stage, MyCandyLevelMaster play, BoardView board) : base(stage.Gallery["characters/ChefIdle"])
    {
        (this.play, this.board) = (play, board);
        (idle, blink, clap, worried, cheer) = (Face("Idle"), Face("Blink"), Face("Clap"), Face("Worried"), Face("Cheer"));
        Clock = stage.Clocks.Real;
        Size = new(Side);
        Pivot = new(0.5f, 1);
        Place = new(Stage.Width / 2, FootOf(play.Level.Board, board));
        Begin().StretchTo(0.99f, 1.02f, 1.4, AutoEase.SineInOut).Then().StretchTo(1, 1, 1.6, AutoEase.SineInOut).Loop();
        play.Moves.Changed += Follow;
        play.State.StepChanged += Show;
        play.Level.Events.PowerUpCreated += Clap;
        play.Level.Events.PowerUpUsed += Clap;
        play.Level.Events.Matched += Count;
        Life.AtEnd(() =>
        {
            play.Moves.Changed -= Follow;
            play.State.StepChanged -= Show;
            play.Level.Events.PowerUpCreated -= Clap;
            play.Level.Events.PowerUpUsed -= Clap;
            play.Level.Events.Matched -= Count;
        });
        Clock.Run(Blink(), Life);
        Show();

        Picture Face(string mood) => stage.Gallery[$"characters/Chef{mood}"];
    }

    /// <summary>Where she can be seen: upright strips from the top of the screen down to the board's frame.</summary>
    public IEnumerable<Hole> FindSight()
    {
        var (square, frame) = (board.Plan.Square, board.Plan.Square * BoardPlan.Frame);
        var (left, right, boardLeft) = (X - Width / 2, X + Width / 2, board.X - board.Width / 2);
        var edges = Enumerable.Range(0, board.Plan.Columns + 1).SelectMany(column => new[] { column * square - frame, column * square + frame })
            .Select(edge => Math.Clamp(boardLeft + edge, left, right)).Prepend(left).Append(right).ToList();
        foreach (var (from, to) in edges.Zip(edges.Skip(1)).Where(strip => strip.First < strip.Second))
        {
            var middle = (from + to) / 2 - boardLeft;
            var top = Math.Max(TopAt(middle - frame), TopAt(middle + frame));
            yield return new(from, 0, to - from, Math.Min(Y, board.Y + board.Height / 2 - top * square - frame));
        }

        int TopAt(float x) => TopOf(play.Level.Board, (int)MathF.Floor(x / square));
    }

    /// <summary>She stands behind the board, so low that its edge covers where she is cut off.</summary>
    private static float FootOf(MyBoardManager squares, BoardView board)
    {
        if (squares.IsMultipleBoard) return board.Y - board.Height / 2 - 18;
        var reach = (int)MathF.Ceiling(HalfWaist / board.Plan.Square);
        var first = Math.Max(0, squares.Width / 2 - reach);
        var last = Math.Min(squares.Width - 1, (squares.Width - 1) / 2 + reach);
        var tops = Enumerable.Range(first, last - first + 1).Select(column => TopOf(squares, column)).Where(top => top > squares.Height - LowestStep).ToList();
        // A single column that stands out may hide her scarf, not her face.
        var foot = tops.Count == 0 ? squares.Height : Math.Max(tops.Min(), tops.Max() - 1);
        return board.Y - board.Height / 2 + (squares.Height - foot) * board.Plan.Square - 18;
    }

    /// <summary>How many rows high a column reaches.</summary>
    private static int TopOf(MyBoardManager squares, int column)
    {
        var top = column >= 0 && column < squares.Width ? squares.Height : 0;
        while (top > 0 && !squares[column, top - 1].IsBase) top--;
        return top;
    }

    private IEnumerable<Wait> Blink()
    {
        var dice = new Dice(1);
        while (true)
        {
            isBlinking = false;
            Show();
            yield return Wait.Seconds(2 + 3 * dice.Next());
            isBlinking = true;
            Show();
            yield return Wait.Seconds(BlinkTime);
        }
    }

    private void Show(PlayStep _) => Show();

    /// <summary>A move is made, or there are more of them.</summary>
    private void Follow()
    {
        matches = 0;
        Show();
    }

    private void Count(DropItemType _)
    {
        if (++matches == Cascade) Clap();
    }

    private void Clap(DropItemType _) => Clap();

    private void Clap(PowerUpUse _) => Clap();

    private void Clap()
    {
        // She jumps for joy, unless she is still at it.
        if (clapEnds is not { IsWaiting: true }) Begin().JumpTo(X, Y, 22, 0.5, hops: 2);
        clapEnds?.Cancel();
        clapEnds = Clock.After(ClapTime, Show, Life);
        Show();
    }

    private void Show() => Picture = play.Level.State == BoardStateEnum.Complete ? cheer
        : clapEnds is { IsWaiting: true } ? clap
        : play.Moves is { IsFew: true, Added: 0 } ? worried
        : isBlinking ? blink
        : idle;

    protected override void Paint(Painter painter)
    {
        foreach (var face in (ReadOnlySpan<Picture>)[idle, blink, clap, worried, cheer]) painter.Keep(face, Side, Side);
        base.Paint(painter);
    }
}
