namespace Dornapel.Server;

/// <summary>Shows an inbox message only to its receivers, and hides the ids of the others.</summary>
internal sealed class OnlyReceivers : DocumentView
{
    private const string Receivers = "sendTo";
    private const string Claimers = "claimedBy";

    /// <summary>
    /// Whether the player may see the message. If its first receiver is the name of a platform, everybody may, and the games leave out
    /// messages for other platforms.
    /// </summary>
    public static bool IsFor(Document message, string? player)
    {
        var receivers = message.Texts(Receivers);
        return receivers.Contains(player) || (receivers is [var first, ..] && IsPlatform(first));
    }

    public override bool ShowsAllTo(Document document, string? player) => false;

    public override Document? Show(Document document, string? player)
    {
        if (!IsFor(document, player)) return null;
        var fields = document.ToFields();
        fields[Receivers] = document.Texts(Receivers).Where(each => each == player || IsPlatform(each));
        fields[Claimers] = document.Texts(Claimers).Where(each => each == player);
        return document.With(fields);
    }

    public override Document Complete(Document before, Document written, string? player)
    {
        // A write that changes the visible receivers becomes an empty document, which no rule allows. Otherwise a caller could add ids, and
        // learn from the answer whether they are among the hidden ones.
        var keepsReceivers = Show(before, player)?.Texts(Receivers).SequenceEqual(written.Texts(Receivers)) == true;
        if (!keepsReceivers) return written.With([]);

        var fields = written.ToFields();
        fields[Receivers] = before[Receivers];
        var claimers = before.Texts(Claimers);
        var newClaimers = written.Texts(Claimers).ToList();
        var hadClaimed = claimers.Contains(player);
        if (hadClaimed) newClaimers.RemoveAll(each => each == player);
        fields[Claimers] = claimers.Concat(newClaimers);
        return written.With(fields);
    }

    // A receiver that isn't a platform is the id of a player, which is a number.
    private static bool IsPlatform(string receiver) => receiver != "" && receiver.All(char.IsAsciiLetter);
}
