using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>The fireworks after a win: special sweets go off, and each remaining move becomes a special sweet, too.</summary>
internal sealed class LevelBonus(MyCandyLevelMaster play, int levelNumber)
{
    /// <summary>The effect that carries a move to its square.</summary>
    public const string Flight = "BonusMove";

    /// <summary>The number of plain sweets that always stay, so that special ones never fill the board.</summary>
    private const int MinPlainSweets = 10;

    /// <summary>The maximum number of rounds. Special sweets make new ones, so the fireworks could otherwise go on for ever.</summary>
    private const int MaxRounds = 25;

    private const double ShotInterval = 0.1;

    /// <summary>The time in seconds in which all rainbows go off, before anything else.</summary>
    private const double RainbowTime = 0.2;

    /// <summary>The time in seconds between two remaining moves that fly to the board.</summary>
    private const double MoveInterval = 0.12;
    private const double DelayAfterMoves = 1.5;

    private readonly Level level = play.Level;
    private int rounds;

    /// <summary>The number of things that could still go off: moves, moves on their way to a square, and special sweets.</summary>
    public int CountRemaining() =>
        play.Moves.GetRemainingMoves + level.Effects.Count(effect => effect.Name == Flight) + FindPowerUps().Count;

    public IEnumerable<Wait> Run()
    {
        do
        {
            foreach (var wait in UseRemainingPowerUpsIE()) yield return wait;
            var squares = level.PowerUpPlaces.GetRandomPowerUpPosList();
            var count = Math.Min(play.Moves.GetRemainingMoves, squares.Count - MinPlainSweets);
            if (count <= 0) yield break;
            foreach (var wait in UseRemainingMovesIE(squares.Take(count))) yield return wait;
        }
        while (rounds < MaxRounds);
    }

    private IEnumerable<Wait> UseRemainingPowerUpsIE()
    {
        while (rounds < MaxRounds)
        {
            rounds++;
            var rainbows = FindPowerUps().FindAll(IsRainbow);
            var hasFired = false;
            foreach (var pos in rainbows)
            {
                var delay = RainbowTime * level.Dice.Next();
                level.Clock.After(delay, () =>
                {
                    if (level.PowerUps.UsePowerBoost(pos)) hasFired = true;
                }, level.Life);
            }
            if (rainbows.Count > 0) yield return Wait.Seconds(RainbowTime);
            foreach (var pos in FindPowerUps())
            {
                var isFired = level.PowerUps.UsePowerBoost(pos);
                if (!isFired) continue;
                hasFired = true;
                yield return Wait.Seconds(ShotInterval);
            }
            if (!hasFired) yield break;
            yield return Wait.Until(() => level.IsAtRest, every: 0.25);
        }
    }

    private IEnumerable<Wait> UseRemainingMovesIE(IEnumerable<MyBoardItemSquareModel> squares)
    {
        foreach (var square in squares)
        {
            SendMoveTo(square);
            play.Moves.TriggerMove();
            yield return Wait.Seconds(MoveInterval);
        }
        yield return Wait.Seconds(DelayAfterMoves);
    }

    private bool IsRainbow(MyBoardItemSquarePosition pos) => level.Board[pos].Drop!.Type == DropItemType.MultiColorBooster;

    /// <summary>The special sweets that can be fired, in the order in which they go off.</summary>
    private List<MyBoardItemSquarePosition> FindPowerUps()
    {
        var found = level.Search.CheckAllPowerUpHints();
        PowerUpPlaces.SortAllSquarePositions(found);
        return found;
    }

    /// <summary>Lets a move fly from the move counter to a square, and makes a special sweet there.</summary>
    private void SendMoveTo(MyBoardItemSquareModel square)
    {
        var hold = square.Locks.Take("Bonus");
        var flight = new Effect(level.GetNewId(), Flight, square.Pos.ToVector2());
        level.Perform(flight, State.Collect).AtEnd(() =>
        {
            hold.Release();
            level.PowerUpPlaces.CreateRandPowerUpAtCellPos(square.Pos, levelNumber);
        });
    }
}
