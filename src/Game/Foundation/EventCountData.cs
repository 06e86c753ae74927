namespace Dornapel.Game.Foundation;

/// <summary>How often something happened. The field names are stored.</summary>
public sealed class EventCountData
{
    public string Event_Name { get; set; } = "";

    public int Event_Count { get; set; }
}
