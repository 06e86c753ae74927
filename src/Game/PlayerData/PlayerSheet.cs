using System.Globalization;
using System.Text;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>A summary of what the player has now, for people and programs to read.</summary>
/// <param name="Timers">The running timers, with the seconds left.</param>
public sealed record PlayerSheet(
    int Level, int Coins, int Stars, int Lives, IReadOnlyDictionary<string, int> Boosters, IReadOnlyDictionary<string, int> Timers)
{
    public static PlayerSheet Of(MyDB player, Timers timers) => new(
        player.CurrentLevel,
        player.GetRewardData(RewardTypes.Coin),
        player.GetRewardData(RewardTypes.Star),
        player.GetRewardData(RewardTypes.Life),
        Booster.All.ToDictionary(booster => booster.Type.ToString(), booster => player.GetRewardData(booster.Reward)),
        Enum.GetNames<TimerKeys>()
            .Where(player.IsUnlimitedTimeActive)
            .ToDictionary(NameOf, timer => (int)Math.Ceiling(timers.Left(timer).TotalSeconds)));

    public string ToJson() => JsonForms.Printed.Write(this);

    public override string ToString()
    {
        var text = new StringBuilder();
        Line("Level", Level);
        Line("Coins", Coins);
        Line("Stars", Stars);
        Line("Lives", Lives);
        foreach (var (name, count) in Boosters) Line(name, count);
        foreach (var (name, seconds) in Timers) Line(name, $"{TimeUtils.SecondsToString(seconds)} left");
        return text.ToString().TrimEnd();

        void Line(string name, object value) => text.Append($"{name,-24}").Append(value).Append('\n');
    }

    /// <summary>
    /// Reads an amount such as "coins=7". Accepts any kind that the player can have, in any letter case, singular or plural.
    /// </summary>
    public static bool TryParse(string text, out RewardDataType reward)
    {
        reward = default;
        if (text.Split('=') is not [var word, var number]
            || !int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var amount)) return false;
        var singular = word.Equals("lives", StringComparison.OrdinalIgnoreCase) ? nameof(RewardTypes.Life) : word.TrimEnd('s');
        foreach (var kind in Enum.GetValues<RewardTypes>().Where(MyDB.IsKept))
        {
            if (!kind.ToString().Equals(singular, StringComparison.OrdinalIgnoreCase)) continue;
            reward = new(kind, amount);
            return true;
        }
        return false;
    }

    // The timer of unlimited lives or boosters is shown under the name of that reward.
    private static string NameOf(string timer) =>
        Enum.GetValues<RewardTypes>().Where(kind => MyDB.TimerOf(kind) == timer).Select(kind => kind.ToString()).FirstOrDefault(timer);
}
