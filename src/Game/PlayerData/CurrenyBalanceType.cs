namespace Dornapel.Game.PlayerData;

/// <summary>The three counters of each kind of reward: the total earned, the total spent, and the current balance.</summary>
public enum CurrenyBalanceType
{
    Earn = 0,
    Spend = 1,
    Balance = 2,
}
