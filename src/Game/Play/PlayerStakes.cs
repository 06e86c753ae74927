using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Play;

/// <summary>The costs and rewards of the player's own plays. Each play takes a life, and a win gives it back.</summary>
public sealed class PlayerStakes : IPlayStakes
{
    /// <summary>The deed under which everything that a win brings is paid.</summary>
    private const string WinDeed = DBKeys.Level;

    /// <summary>Whether lives were unlimited at the start, so that even a loss costs none.</summary>
    public bool HasUnlimitedLife { get; }

    private readonly GameRoot game;
    private readonly MyMatch3LevelResultTracker results;
    private readonly MyMockScoreManager score;
    private readonly Action<Match3LevelResultData>? ended;
    private readonly int level;
    private readonly int moves;
    private readonly bool costsLife;
    private bool isOver;

    /// <summary>
    /// Takes the life that the play costs, unless lives are unlimited. In the first level the last life stays, so that nobody has to wait
    /// before the first win.
    /// </summary>
    /// <param name="isFree">Whether lives were unlimited when the player chose to play.</param>
    /// <param name="ended">Called with the result, inside the write that stores it.</param>
    public PlayerStakes(
        GameRoot game, MyMatch3LevelResultTracker results, MyMockScoreManager score, int moves, bool isFree = false,
        Action<Match3LevelResultData>? ended = null)
    {
        this.game = game;
        this.results = results;
        this.score = score;
        this.moves = moves;
        this.ended = ended;
        level = score.GetLevel();

        HasUnlimitedLife = isFree || game.MyDB.IsUnlimited(RewardTypes.Unlimited_Life);
        var isLastKept = level == 1 && game.HeartRefillTimer.GetLife == 1;
        costsLife = !HasUnlimitedLife && !isLastKept;
        if (costsLife && !game.HeartRefillTimer.TakeLife())
            throw new InvalidOperationException("The player has no life left: offer one first.");
    }

    public void CountTry() => results.Increase_TryCount();

    public void Win(LevelReward reward, int movesLeft)
    {
        if (isOver) return;
        isOver = true;
        // On several devices, the same level is paid only once.
        game.PaidDeeds.Keep(() =>
        {
            // Only a lost play costs a life.
            if (costsLife) game.MyDB.Grant(RewardTypes.Life, 1);
            score.IncreaseAndCommitLevel();
            game.MyDB.Grant(RewardTypes.Star, reward.Stars);
            game.MyDB.Grant(RewardTypes.Coin, reward.Coins);
            Record(LevelResultType.Win, movesLeft);
            return WinDeed;
        });
    }

    public void Add(int coins) => game.PaidDeeds.Keep(() =>
    {
        game.MyDB.Grant(RewardTypes.Coin, coins);
        return WinDeed;
    });

    public void GiveUp(LevelResultType how, int movesLeft)
    {
        if (isOver) return;
        isOver = true;
        game.SPrefs.InOneWrite(() => Record(how, movesLeft));
    }

    public void Refund()
    {
        if (isOver) return;
        isOver = true;
        game.SPrefs.InOneWrite(() =>
        {
            if (costsLife) game.MyDB.Grant(RewardTypes.Life, 1);
            ended?.Invoke(new(LevelResultType.None, MovesRemaining: 0, moves, level));
        });
    }

    public bool Spend(int coins)
    {
        if (!game.MyDB.Spend(RewardTypes.Coin, coins)) return false;
        game.GameDelegates.Raise_OnCoinsUsed(coins);
        return true;
    }

    private void Record(LevelResultType how, int movesLeft)
    {
        var result = new Match3LevelResultData(how, movesLeft, moves, level);
        results.OnMatch3LevelEnd(result);
        ended?.Invoke(result);
    }
}
