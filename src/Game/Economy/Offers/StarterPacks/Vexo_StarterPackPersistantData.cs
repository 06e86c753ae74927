namespace Dornapel.Game.Economy;

/// <summary>The pack on offer, and when its time started. Stored with these field names.</summary>
public sealed class Vexo_StarterPackPersistantData
{
    public int selectedPackIndex { get; set; }

    /// <summary>Always written as 0. If another number is stored, <see cref="selectedPackIndex"/> counts as 0.</summary>
    public int selectedPatternIndex { get; set; }

    /// <summary>In ticks.</summary>
    public long starterPackStartTime { get; set; }
}
