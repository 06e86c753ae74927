using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Seven gifts, one for each day. After the seventh, the first comes again. A missed day skips no gift.</summary>
public sealed class DailyRewardLadder(GameRoot game, DailyRewardData data)
{
    public const int Days = 7;

    public bool IsUnlocked => game.MyDB.CurrentLevel >= data.UnlockLevel;

    public bool IsDue => IsUnlocked && !IsTakenToday;

    /// <summary>The day whose gift is opened next.</summary>
    public int CurrentDay => LastTakenDay % Days + 1;

    /// <summary>The number of cards shown as taken. After the seventh gift, all seven stay taken until the next day.</summary>
    public int Taken => IsDue ? CurrentDay - 1 : LastTakenDay;

    /// <summary>The day of the latest gift that the player took, or 0 if there is none.</summary>
    private int LastTakenDay
    {
        get
        {
            var day = game.SPrefs.GetInt(DBKeys.DailyRewardLastReward);
            return day is > 0 and <= Days ? day : 0;
        }
    }

    // A new save already has today's date, although no gift was taken.
    private bool IsTakenToday => LastTakenDay > 0 && game.Days.IsToday(game.SPrefs.GetString(DBKeys.DailyRewardDate));

    public RewardList RewardOf(int day) => data.TotalRewards[day - 1];

    /// <summary>Grants the gift of <see cref="CurrentDay"/>. Returns null if none is due.</summary>
    public Granted? Take() => game.Rewards.Claim(RewardOf(CurrentDay), () => IsDue, () =>
    {
        game.SPrefs.SetInt(DBKeys.DailyRewardLastReward, CurrentDay);
        game.SPrefs.SetString(DBKeys.DailyRewardDate, Timers.Text(game.Days.Now));
    });
}
