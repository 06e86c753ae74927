using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>What the screens around a level tell each other.</summary>
public sealed class GameDelegates(Log log)
{
    /// <summary>The player pressed play in the level's entry popup.</summary>
    public Signal onLevelStart { get; } = new(log);

    /// <summary>The level was won and the result is stored.</summary>
    public Signal onLevelWin { get; } = new(log);

    /// <summary>How many coins the player paid inside a level.</summary>
    public Signal<int> onCoinsUsedInGame { get; } = new(log);

    /// <summary>A level was won while a winning streak was on.</summary>
    public Signal onComLevelWithoutFail { get; } = new(log);

    public Signal onCompleteLevelUsingBooster { get; } = new(log);

    public Signal<Match3BoosterType> onMultipleBoosterUsed { get; } = new(log);

    public Signal onShopIapRewardAnimationEnd { get; } = new(log);

    public Signal onAnyPurchase { get; } = new(log);
}
