namespace Dornapel.Game.Levels.Data;

/// <summary>A piece hidden in the ice.</summary>
public sealed class ChocoKulfiItemData
{
    public int x { get; set; }
    public int y { get; set; }
    public ChocoKulfiEnum ChocoKulfiType { get; set; }
}
