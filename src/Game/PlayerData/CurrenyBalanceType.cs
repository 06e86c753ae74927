namespace Dornapel.Game.PlayerData;

/// <summary>The three counters of a kind: all that was gained, all that was spent, and what is left.</summary>
public enum CurrenyBalanceType
{
    Earn = 0,
    Spend = 1,
    Balance = 2,
}
