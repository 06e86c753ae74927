using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>One wheel. Its slots go round clockwise from the top, and its texts are keys.</summary>
/// <param name="SpinWheelBgSprite">The disc, drawn with as many slices as there are items.</param>
public sealed record Vexo_SpinWheelSO(
    SpinWheelType SpinWheelType, IReadOnlyList<Vexo_SpinWheelItem> Items, Vexo_SpinWheelJackpotItem JackpotItem, string SpinWheelBgSprite,
    string HeaderString, string VariationButtonString, string DescriptionString)
{
    private const int Percent = 100;

    public bool IsJackpot(int slot) => Items[slot].SpinWheelItemType == SpinWheelItemType.Jackpot;

    public RewardDataType RewardOf(int slot) => IsJackpot(slot)
        ? new(JackpotItem.RewardType, JackpotItem.Amount)
        : new(GetRewardType(Items[slot].SpinWheelItemType), Items[slot].ItemAmount);

    /// <summary>
    /// Picks a random slot: goes from the last slot to the first, again and again, until a slot is taken. Returns null if none can be won.
    /// </summary>
    public int? GetProbability(Dice dice)
    {
        if (!CanBeSpun()) return null;
        while (true)
            for (var slot = Items.Count - 1; slot >= 0; slot--)
                if (dice.Next(Percent) <= GetItemProbablity(slot)) return slot;
    }

    /// <summary>The share of all spins that ends on each slot.</summary>
    public IReadOnlyList<double> Chances()
    {
        var taken = new double[Items.Count];
        var reached = 1.0;
        for (var slot = Items.Count - 1; slot >= 0; slot--)
        {
            // The numbers from 0 to the probability win.
            var winningNumbers = Math.Clamp(GetItemProbablity(slot) + 1.0, 0, Percent);
            taken[slot] = reached * winningNumbers / Percent;
            reached -= taken[slot];
        }

        // The draws that no slot has taken start again at the last slot.
        return [.. taken.Select(share => share == 0 ? 0 : share / (1 - reached))];
    }

    public IEnumerable<string> Faults(string place)
    {
        // Reports only empty entries, which the other checks can't read.
        List<string> faults = [.. Check.Each(Items, $"{place}, items", (_, _) => [])];
        if (faults.Count > 0) return faults;
        if (!CanBeSpun()) faults.Add($"{place}: no slot can be won. Give one a probabilty of 0 or more.");

        for (var slot = 0; slot < Items.Count; slot++)
        {
            var reward = RewardOf(slot);
            if (reward.SelectRewardType == RewardTypes.None || reward.Amount < 1) faults.Add($"{place}, slot {slot + 1}: it pays nothing.");
        }

        return faults;
    }

    private static RewardTypes GetRewardType(SpinWheelItemType type) => Enum.Parse<RewardTypes>(type.ToString());

    private bool CanBeSpun() => Enumerable.Range(0, Items.Count).Any(slot => GetItemProbablity(slot) >= 0);

    // On the free wheel, the jackpot in the first slot always has the smallest chance.
    private int GetItemProbablity(int slot) => slot == 0 && SpinWheelType == SpinWheelType.FREE ? 0 : Items[slot].Probabilty;
}
