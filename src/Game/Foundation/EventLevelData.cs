namespace Dornapel.Game.Foundation;

/// <summary>The level at which something happened. Stored with these field names.</summary>
public sealed class EventLevelData
{
    public string Event_Name { get; set; } = "";

    public int Level { get; set; }
}
