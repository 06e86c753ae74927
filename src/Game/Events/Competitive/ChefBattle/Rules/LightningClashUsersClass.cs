namespace Dornapel.Game.Events.Competitive;

/// <summary>A stored duel, with its dates in ticks.</summary>
public sealed class LightningClashUsersClass
{
    public long StartDate { get; set; }

    /// <summary>The end of the duel, which may have any length. 0 if there is no duel.</summary>
    public long End30MinTime { get; set; }

    public int TotalMinutes { get; set; }
    public bool IsClaimed { get; set; }
    public LightningClashUser CurrentUser { get; set; } = new();
    public LightningClashUser OpponentUser { get; set; } = new();
}
