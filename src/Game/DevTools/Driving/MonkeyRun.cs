namespace Dornapel.Game.DevTools.Driving;

/// <summary>The progress of the monkey, which continues after a restart of the game.</summary>
internal sealed class MonkeyRun(int actions)
{
    public int ActionsDone { get; set; }

    public bool IsOver => ActionsDone >= actions;

    /// <summary>The panels, in the order in which they opened.</summary>
    public List<string> Seen { get; } = [];

    public override string ToString() => $"The monkey saw: {(Seen.Count > 0 ? string.Join(", ", Seen.Distinct()) : "no panel")}";
}
