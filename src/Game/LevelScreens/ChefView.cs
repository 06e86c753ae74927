using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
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

    private readonly MyCandyLevelMaster play;
    private readonly Stage stage;
    private Moment? clapEnds;

    public ChefView(Stage stage, MyCandyLevelMaster play, BoardView board) : base(stage.Gallery["characters/ChefIdle"])
    {
        (this.stage, this.play) = (stage, play);
        Clock = stage.Clocks.Real;
        Size = new(Side);
        Pivot = new(0.5f, 1);
        Place = new(Stage.Width / 2, FootOf(play.Level.Board, board));
        Begin().StretchTo(0.99f, 1.02f, 1.4, AutoEase.SineInOut).Then().StretchTo(1, 1, 1.6, AutoEase.SineInOut).Loop();
        play.Moves.Changed += Show;
        play.Level.Events.PowerUpCreated += Clap;
        Life.Own(new Ending(() =>
        {
            play.Moves.Changed -= Show;
            play.Level.Events.PowerUpCreated -= Clap;
        }));
        Show();
    }

    /// <summary>She stands behind the board, so low that its edge covers where she is cut off.</summary>
    private static float FootOf(MyBoardManager squares, BoardView board)
    {
        if (squares.IsMultipleBoard) return board.Y - board.Height / 2 - 18;
        var reach = (int)MathF.Ceiling(HalfWaist / board.Plan.Square);
        var middle = squares.Width / 2;
        var top = squares.Height;
        for (var column = Math.Max(0, middle - reach); column <= Math.Min(squares.Width - 1, (squares.Width - 1) / 2 + reach); column++)
        {
            var row = squares.Height - 1;
            while (row >= 0 && !squares[column, row].IsBase) row--;
            if (row >= squares.Height - LowestStep) top = Math.Min(top, row + 1);
        }
        return board.Y - board.Height / 2 + (squares.Height - top) * board.Plan.Square - 18;
    }

    private void Clap(DropItemType _)
    {
        clapEnds?.Cancel();
        clapEnds = Clock.After(ClapTime, Show, Life);
        Show();
    }

    private void Show() => Picture = stage.Gallery[play.Level.State == BoardStateEnum.Complete ? "characters/ChefCheer"
        : play.Moves.IsFew ? "characters/ChefWorried"
        : clapEnds is { IsWaiting: true } ? "characters/ChefClap"
        : "characters/ChefIdle"];
}
