using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Seven gifts, one for each day. The first gift follows the seventh. A missed day skips no gift.</summary>
public sealed class DailyRewardLadder(GameRoot game, DailyRewardData data)
{
    public const int Days = 7;

    public bool IsUnlocked => game.MyDB.CurrentLevel >= data.UnlockLevel;

    public bool IsDue => IsUnlocked && (Last == 0 || !IsTakenToday);

    /// <summary>The day whose gift is opened next.</summary>
    public int CurrentDay => Last % Days + 1;

    /// <summary>The number of cards shown as taken. On the day of the seventh gift, that is all seven.</summary>
    public int Taken => IsDue ? CurrentDay - 1 : Last;

    private int Last => game.SPrefs.GetInt(DBKeys.DailyRewardLastReward) is > 0 and <= Days and var day ? day : 0;

    private bool IsTakenToday => game.Days.IsToday(game.SPrefs.GetString(DBKeys.DailyRewardDate));

    public RewardList RewardOf(int day) => data.TotalRewards[day - 1];

    public Granted? Take() => game.Rewards.Claim(RewardOf(CurrentDay), () => IsDue, () =>
    {
        game.SPrefs.SetInt(DBKeys.DailyRewardLastReward, CurrentDay);
        game.SPrefs.SetString(DBKeys.DailyRewardDate, Timers.Text(game.Days.Now));
    });
}
