namespace Dornapel.Game.App;

/// <summary>A card on the events page.</summary>
public sealed record EventCard(string Name, Insert Make)
{
    /// <summary>Whether the page's button shows a dot for it. Asked again and again, so it only reads.</summary>
    public Func<bool> IsCalling { get; init; } = () => false;
}
