using System.Globalization;
using System.Text;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>What the player has at this moment, to be read by people or programs.</summary>
/// <param name="Timers">The running ones, with the seconds that they have left.</param>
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

    /// <summary>Reads "coins=7": any kind that the player can keep, in any case, one or many.</summary>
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

    // An unlimited kind goes by the name under which it is given.
    private static string NameOf(string timer) =>
        Enum.GetValues<RewardTypes>().Where(kind => MyDB.TimerOf(kind) == timer).Select(kind => kind.ToString()).FirstOrDefault(timer);
}
