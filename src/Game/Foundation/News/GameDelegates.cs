using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>Signals between the screens around a level.</summary>
public sealed partial class GameDelegates(Vexo_GameDelegates hub, Log log)
{
    public Signal onLevelStart => hub.onLevelStart;

    public Signal onLevelWin => hub.onLevelWin;

    /// <summary>The number of coins that the player paid inside a level.</summary>
    public Signal<int> onCoinsUsedInGame { get; } = new(log);

    /// <summary>A level was won during a winning streak.</summary>
    public Signal onComLevelWithoutFail { get; } = new(log);

    public Signal onCompleteLevelUsingBooster { get; } = new(log);

    /// <summary>The booster that the player has just used from their stock.</summary>
    public Signal<Match3BoosterType> onMultipleBoosterUsed { get; } = new(log);

    public Signal onShopIapRewardAnimationEnd { get; } = new(log);

    public Signal onAnyPurchase { get; } = new(log);

    // The board's types belong to a later room, so the next two signals carry the number of a DropItemType.

    /// <summary>A piece of the player's level was destroyed.</summary>
    public Signal<int> onBoardItemDestroy { get; } = new(log);

    /// <summary>A special sweet of the player's level went off.</summary>
    public Signal<int> onUseBooster { get; } = new(log);

    public void RaiseOnLevelStart() => hub.RaiseOnLevelStart();
    public void RaiseOnLevelWin() => hub.RaiseOnLevelWin();
    public void Raise_OnCoinsUsed(int coins) => onCoinsUsedInGame.Raise(coins);
    public void Raise_OnCompleteLevelWithoutFail() => onComLevelWithoutFail.Raise();
    public void Raise_OnCompleteLevelUsingBooster() => onCompleteLevelUsingBooster.Raise();
    public void RaiseOnMultipleBoosterUsed(Match3BoosterType booster) => onMultipleBoosterUsed.Raise(booster);
    public void RaiseonShopIapRewardAnimationEnd() => onShopIapRewardAnimationEnd.Raise();
    public void Raise_OnAnyPurchaseSuccess() => onAnyPurchase.Raise();
    public void Raise_OnBoardItemDestroy(int dropItemType) => onBoardItemDestroy.Raise(dropItemType);
    public void Raise_OnUseBooster(int dropItemType) => onUseBooster.Raise(dropItemType);
}
