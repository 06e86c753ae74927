namespace Dornapel.Game.Home;

/// <summary>A task of a room, as a list shows it. The names here call it a level.</summary>
/// <param name="Sprite">The picture in the room's folder, or null for a clean-up.</param>
/// <param name="RequiredBuilds">The price in stars.</param>
/// <param name="UnlockNextLevel">Whether another task waits for this one.</param>
public sealed record AreaLevelData(int LevelNumber, string LevelName, string? Sprite, int RequiredBuilds, bool UnlockNextLevel)
{
    public bool IsUnlocked { get; set; }
}
