namespace Dornapel.Game.Economy;

/// <summary>Which pack is on offer, and since when. Stored with these field names.</summary>
public sealed class Vexo_StarterPackPersistantData
{
    public int selectedPackIndex { get; set; }

    public int selectedPatternIndex { get; set; }

    /// <summary>In ticks.</summary>
    public long starterPackStartTime { get; set; }
}
