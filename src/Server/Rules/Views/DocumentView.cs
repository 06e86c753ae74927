namespace Dornapel.Server;

/// <summary>
/// The part of another player's document that a caller sees. The caller edits this part as if it were the whole document, and
/// <see cref="Complete"/> puts the rest back, so a game needs no code for it.
/// </summary>
public abstract class DocumentView
{
    public virtual bool ShowsAllTo(Document document, string? player) => document.Id == player;

    /// <summary>Returns the part that the caller sees; null if the caller sees nothing at all.</summary>
    public abstract Document? Show(Document document, string? player);

    // Only views through which a caller can write have something to put back.
    public virtual Document Complete(Document before, Document written, string? player) => written;
}
