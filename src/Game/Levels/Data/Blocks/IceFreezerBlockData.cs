namespace Dornapel.Game.Levels.Data;

/// <summary>A freezer.</summary>
public sealed class IceFreezerBlockData
{
    public int x { get; set; }
    public int y { get; set; }

    /// <summary>The coldness at the start.</summary>
    public int itemAmount { get; set; }
}
