namespace Dornapel.Game.Foundation;

/// <summary>How often something happened. Stored with these field names.</summary>
public sealed class EventCountData
{
    public string Event_Name { get; set; } = "";

    public int Event_Count { get; set; }
}
