namespace Dornapel.Server;

/// <summary>Of the lives that wait for another player, only those that the caller gave.</summary>
internal sealed class OwnGifts : Veil
{
    /// <summary>A help beyond these still counts for the helper.</summary>
    public const int MostOfOneGiver = 20;

    public const int Kilobytes = 16;

    private const int BytesOfLargestGift = 1000;

    /// <summary>Few accounts can fill it. Then a help counts for the helper, too.</summary>
    public static bool IsFull(Document? lives) => lives?.Size > (Kilobytes << 10) - BytesOfLargestGift;

    public static bool IsFrom(string? giver, Document lives, string key) =>
        lives.Text(key).StartsWith($"{giver}:", StringComparison.Ordinal);

    public override Document Show(Document document, string? player)
    {
        var fields = new Fields();
        foreach (var key in document.Keys.Where(key => IsFrom(player, document, key))) fields[key] = document[key];
        return document.With(fields);
    }

    /// <summary>A gift in the same second as an unseen one takes the next that is free. One that finds no room is left out.</summary>
    public override Document Complete(Document before, Document written, string? player)
    {
        // No rule allows so many, and a free second would have to be looked for among them again and again.
        if (written.Keys.Count() > MostOfOneGiver) return written;
        var fields = before.ToFields();
        foreach (var key in Show(before, player).Keys) fields.Remove(key);
        foreach (var (key, gift) in written.ToFields())
        {
            var free = key;
            var second = long.TryParse(key, out var given) ? given : 0;
            while (fields.ContainsKey(free) || (free != key && written.Has(free))) free = $"{++second}";
            fields[free] = gift;
        }
        var all = written.With(fields);
        return IsFull(before) && all.Size > before.Size ? before : all;
    }
}
