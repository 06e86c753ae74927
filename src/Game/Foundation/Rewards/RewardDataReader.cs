using System.Globalization;
using System.Text.Json;

namespace Dornapel.Game.Foundation;

/// <summary>
/// A row of the designers' reward table, as their spreadsheet exports it. Its columns use other names than the game: "Hammer" is the
/// gas bottle, and "Thunder" is the mallet.
/// </summary>
/// <param name="Target">The amount to reach for the rewards; 0 if the row is not in use.</param>
public sealed record RewardDataReader(int Target, RewardList Rewards)
{
    /// <summary>All columns except the target.</summary>
    public static IReadOnlyList<(string Column, RewardTypes Kind)> Columns { get; } =
    [
        ("Coins", RewardTypes.Coin),
        ("Infinite Heart Timing", RewardTypes.Unlimited_Life),
        ("Super Rocket", RewardTypes.TNTAndKnife),
        ("Magic Ball", RewardTypes.MagicBowl),
        ("Blasting Bomb", RewardTypes.FlyingWhisk),
        ("Thunder", RewardTypes.TapBreaker),
        ("Magic Gun", RewardTypes.CrossCutter),
        ("Hammer", RewardTypes.GasBurst),
        ("Magic wand", RewardTypes.PowerGlove),
        ("InfiniteRocket", RewardTypes.Unlimited_TNTAndKnife),
        ("InfiniteBomb", RewardTypes.Unlimited_FlyingWhisk),
        ("InfiniteSpiral", RewardTypes.Unlimited_MagicBowl),
    ];

    /// <exception cref="JsonException">The text is not a list of rows, or a cell holds no whole number.</exception>
    public static RewardDataReader[] FromJson(string json) =>
    [
        .. from row in JsonSerializer.Deserialize<Dictionary<string, JsonElement>?[]>(json) ?? []
           let rewards = Columns.Select(column => new RewardDataType(column.Kind, Cell(row, column.Column)))
           select new RewardDataReader(Cell(row, nameof(Target)), [.. rewards.Where(reward => reward.Amount != 0)]),
    ];

    private static int Cell(Dictionary<string, JsonElement>? row, string column)
    {
        var text = row?.GetValueOrDefault(column).ToString();
        if (string.IsNullOrWhiteSpace(text)) return 0;
        return int.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new JsonException($"Cannot unmarshal type long , value {text}");
    }
}
