namespace Dornapel.Game.Levels.Data;

/// <summary>One goal, as written in a designer's spreadsheet.</summary>
public sealed record DropTargetDataString(string type, int goal)
{
    public override string ToString() => $"{type}-{goal}";
}
