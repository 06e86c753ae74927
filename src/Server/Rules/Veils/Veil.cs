namespace Dornapel.Server;

/// <summary>
/// What a caller sees of a document that is not all his. He edits what he sees as if it were the whole, and the veil puts the
/// rest back, so a game needs to know nothing of it.
/// </summary>
public abstract class Veil
{
    public virtual bool IsLiftedFor(Document document, string? player) => document.Id == player;

    /// <summary>Null for nothing at all.</summary>
    public abstract Document? Show(Document document, string? player);

    public virtual Document Complete(Document before, Document written, string? player) => written;
}
