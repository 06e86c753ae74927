namespace Dornapel.Game.DevTools.Driving;

/// <summary>How far the monkey has come. It outlasts a new start of the game.</summary>
internal sealed class Romp(int deeds)
{
    public int Done { get; set; }

    public bool IsOver => Done >= deeds;

    /// <summary>The panels, in the order in which they came.</summary>
    public List<string> Seen { get; } = [];

    public override string ToString() => $"The monkey saw: {(Seen.Count > 0 ? string.Join(", ", Seen.Distinct()) : "no panel")}";
}
