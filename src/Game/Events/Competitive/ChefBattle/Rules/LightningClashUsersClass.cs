namespace Dornapel.Game.Events.Competitive;

/// <summary>A stored duel. Its dates are ticks.</summary>
public sealed class LightningClashUsersClass
{
    public long StartDate { get; set; }

    /// <summary>The end, however long the duel lasts. 0: none runs.</summary>
    public long End30MinTime { get; set; }

    public int TotalMinutes { get; set; }
    public bool IsClaimed { get; set; }
    public LightningClashUser CurrentUser { get; set; } = new();
    public LightningClashUser OpponentUser { get; set; } = new();
}
