/*
 * Keeps two arrays side by side: the rewards, and the names from a file that stand for no reward.
 * The JSON converter collects such names instead of failing at them, so that Faults can report
 * them later with the place of the list. Times and Summed build their results through Of, which
 * starts without unknown names, so Faults has to be asked of the list that was read and not of one
 * derived from it.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Rewards in the order in which they are shown. The list never changes. In a file: <c>{ "Coin": 250, "Unlimited_Life": 30 }</c>.
/// In code: <c>[new(RewardTypes.Coin, 250)]</c>, or <c>[.. some, .. more]</c>.
/// </summary>
[CollectionBuilder(typeof(RewardList), nameof(Of))]
[JsonConverter(typeof(Form))]
public sealed class RewardList : IReadOnlyList<RewardDataType>
{
    public int Count => rewards.Length;

    public RewardDataType this[int index] => rewards[index];

    private readonly RewardDataType[] rewards;
    private readonly string[] unknownNames;

    private RewardList(RewardDataType[] rewards, string[] unknownNames)
    {
        this.rewards = rewards;
        this.unknownNames = unknownNames;
    }

    public static RewardList Of(params ReadOnlySpan<RewardDataType> rewards) => new([.. rewards], []);

    public int AmountOf(RewardTypes kind) =>
        Capped(rewards.Where(reward => reward.SelectRewardType == kind).Sum(reward => (long)reward.Amount));

    public RewardList Times(int factor) => [.. rewards.Select(reward => reward with { Amount = Capped((long)reward.Amount * factor) })];

    /// <summary>Returns a list with one entry for each kind, with its total amount.</summary>
    public RewardList Summed() =>
        [.. rewards.Select(reward => reward.SelectRewardType).Distinct().Select(kind => new RewardDataType(kind, AmountOf(kind)))];

    /// <summary>For <see cref="IFigures.Faults"/>.</summary>
    /// <param name="place">The place of the list in its file, as in "day 3".</param>
    public IEnumerable<string> Faults(string place)
    {
        // Unknown names count here too, so a list with nothing but a misspelt name gets the
        // message about that name, and not also this one.
        if (Count + unknownNames.Length == 0) yield return $"{place}: there is no reward. Write one, as in {{ \"Coin\": 100 }}.";
        foreach (var name in unknownNames)
        {
            var choice = string.Join(", ", Enum.GetValues<RewardTypes>().Where(IsReward));
            yield return $"{place}: {name} is no reward. Take one of {choice}.";
        }
        // With the limits of MinOf, 0 Coin is reported and 0 Coal is not, while -1 is reported for
        // both.
        foreach (var (kind, amount) in rewards.Where(reward => reward.Amount < MinOf(reward.SelectRewardType)))
            yield return $"{place}: {amount} of {kind} is too little. Write {MinOf(kind)} or more, or take it out.";
    }

    public IEnumerator<RewardDataType> GetEnumerator() => rewards.AsEnumerable().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => string.Join(", ", rewards.Select(reward => $"{reward.SelectRewardType} {reward.Amount}"));

    private static bool IsReward(RewardTypes kind) => kind != RewardTypes.None;

    // The bomb of a cloche (Coal) and the jackpot need no amount.
    private static int MinOf(RewardTypes kind) => kind is RewardTypes.Coal or RewardTypes.Jackpot ? 0 : 1;

    /// <summary>
    /// Callers calculate in long first: 2,000,000,000 coins times 2 come out as 2,147,483,647,
    /// where int arithmetic would give a negative amount.
    /// </summary>
    private static int Capped(long amount) => (int)Math.Min(amount, int.MaxValue);

    private sealed class Form : JsonConverter<RewardList>
    {
        public override RewardList Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartObject) throw Unreadable();
            var rewards = new List<RewardDataType>();
            var unknownNames = new List<string>();
            // Each round consumes a name and its value, so the loop stops on the object's closing
            // brace, where a converter must leave the reader.
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var name = reader.GetString()!;
                if (!reader.Read() || reader.TokenType != JsonTokenType.Number || !reader.TryGetInt32(out var amount)) throw Unreadable();
                // The exact names are checked first because Enum.Parse throws at an unknown name
                // and also accepts digits: "5" would become Coin. "None" is a name of the enum but
                // no reward, so it ends up among the unknown names, as "coin" does because of its
                // case.
                var isReward = Enum.GetNames<RewardTypes>().Contains(name) && IsReward(Enum.Parse<RewardTypes>(name));
                if (isReward) rewards.Add(new(Enum.Parse<RewardTypes>(name), amount));
                else unknownNames.Add(name);
            }
            return new([.. rewards], [.. unknownNames]);
        }

        public override void Write(Utf8JsonWriter writer, RewardList value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            foreach (var (kind, amount) in value) writer.WriteNumber(kind.ToString(), amount);
            writer.WriteEndObject();
        }

        private static JsonException Unreadable() =>
            new("Rewards are names with whole numbers, as in { \"Coin\": 100, \"TapBreaker\": 1 }.");
    }
}
