namespace Dornapel.Game.Levels.Data;

/// <summary>One goal as a designer's sheet names it.</summary>
public sealed record DropTargetDataString(string type, int goal)
{
    public override string ToString() => $"{type}-{goal}";
}
