namespace Dornapel.Game.Foundation;

/// <summary>The level at which something happened. The field names are stored.</summary>
public sealed class EventLevelData
{
    public string Event_Name { get; set; } = "";

    public int Level { get; set; }
}
