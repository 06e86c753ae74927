using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>A few coins that can be collected again some hours after the last time.</summary>
public sealed class FreeCoins(GameRoot game, FreeCoinsData data)
{
    public const string FreeCoinString = "FreeCoinsEventData";

    public RewardList Rewards => data.Rewards;

    /// <summary>
    /// The time of the last claim, or the earliest date if there is none. A time up to <see cref="Timers.Longest"/> in the future counts
    /// too, or the player could gain by turning the clock back and forth.
    /// </summary>
    public DateTime FreeCoinCollectedDateTime =>
        Timers.Parse(game.SPrefs.GetString(FreeCoinString)) is { } time && time - game.Calendar.Now <= Timers.Longest ? time : default;

    /// <summary>The time until the coins can be collected again.</summary>
    public TimeSpan Left => TimeSpan.FromHours(data.RefreshTimeInHours) - GetDiffrenceOfFreeCoinCollecetdTime();

    public bool CanCollectFreeCoins => Left < TimeSpan.Zero;

    public TimeSpan GetDiffrenceOfFreeCoinCollecetdTime() => game.Calendar.Now - FreeCoinCollectedDateTime;

    public Granted? Claim() =>
        game.Rewards.Claim(Rewards, () => CanCollectFreeCoins, () => game.SPrefs.SetString(FreeCoinString, Timers.Text(game.Calendar.Now)));
}
