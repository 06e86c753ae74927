namespace Dornapel.Server;

/// <summary>Shows a giver only their own gifts among the lives that wait for another player.</summary>
internal sealed class OwnGifts : DocumentView
{
    /// <summary>The maximum number of lives from one giver. Further help gives no more lives, but still counts for the helper.</summary>
    public const int MaxOfOneGiver = 20;

    public const int MaxKilobytes = 16;

    private const int BytesOfLargestGift = 1000;

    /// <summary>Whether there is no room for another gift. Further help then gives no life, but still counts for the helper.</summary>
    public static bool IsFull(Document? lives) => lives?.Size > MaxKilobytes * 1024 - BytesOfLargestGift;

    public static bool IsFrom(string? giver, Document lives, string key) =>
        lives.Text(key).StartsWith($"{giver}:", StringComparison.Ordinal);

    public override Document Show(Document document, string? player)
    {
        var fields = new Fields();
        foreach (var key in document.Keys.Where(key => IsFrom(player, document, key))) fields[key] = document[key];
        return document.With(fields);
    }

    /// <summary>
    /// Each gift is stored under the second at which it was given. If a hidden gift has the same second, the new one moves to the next free
    /// second. A gift without room is left out.
    /// </summary>
    public override Document Complete(Document before, Document written, string? player)
    {
        // The rules reject this many gifts. Looking for a free second for each of them would take too long.
        if (written.Keys.Count() > MaxOfOneGiver) return written;
        var gifts = before.ToFields();
        foreach (var ownKey in Show(before, player).Keys) gifts.Remove(ownKey);
        foreach (var (key, gift) in written.ToFields())
        {
            var freeKey = key;
            var second = long.TryParse(key, out var given) ? given : 0;
            while (gifts.ContainsKey(freeKey) || (freeKey != key && written.Has(freeKey)))
            {
                second++;
                freeKey = $"{second}";
            }
            gifts[freeKey] = gift;
        }
        var completed = written.With(gifts);
        return IsFull(before) && completed.Size > before.Size ? before : completed;
    }
}
