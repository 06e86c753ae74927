namespace Dornapel.Server;

/// <summary>A message of the inbox only for its receivers, and without the ids of the other ones.</summary>
internal sealed class OnlyReceivers : Veil
{
    private const string Receivers = "sendTo";
    private const string Claimers = "claimedBy";

    /// <summary>A word in the place of the first id, such as a system's name, makes it a note to all who play there.</summary>
    public static bool IsFor(Document message, string? player) =>
        message.Texts(Receivers) is var all && (all.Contains(player) || (all is [var first, ..] && IsSystem(first)));

    public override bool IsLiftedFor(Document document, string? player) => false;

    public override Document? Show(Document document, string? player)
    {
        if (!IsFor(document, player)) return null;
        var fields = document.ToFields();
        fields[Receivers] = document.Texts(Receivers).Where(each => each == player || IsSystem(each));
        fields[Claimers] = document.Texts(Claimers).Where(each => each == player);
        return document.With(fields);
    }

    public override Document Complete(Document before, Document written, string? player)
    {
        // Other receivers than he was shown make a document that no rule allows. A right guess at the hidden ones would pass.
        if (Show(before, player)?.Texts(Receivers).SequenceEqual(written.Texts(Receivers)) != true) return written.With([]);
        var fields = written.ToFields();
        fields[Receivers] = before[Receivers];
        var claimers = before.Texts(Claimers);
        var hasClaimed = claimers.Contains(player);
        fields[Claimers] = claimers.Concat(written.Texts(Claimers).Where(each => each != player || !hasClaimed));
        return written.With(fields);
    }

    private static bool IsSystem(string receiver) => receiver != "" && receiver.All(char.IsAsciiLetter);
}
