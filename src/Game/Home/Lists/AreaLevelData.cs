namespace Dornapel.Game.Home;

/// <summary>One step of a room, as a list shows it.</summary>
/// <param name="Sprite">Its picture in the room's folder; null for a clean-up.</param>
/// <param name="RequiredBuilds">Its price in stars.</param>
/// <param name="UnlockNextLevel">Another step waits for it.</param>
public sealed record AreaLevelData(int LevelNumber, string LevelName, string? Sprite, int RequiredBuilds, bool UnlockNextLevel)
{
    public bool IsUnlocked { get; set; }
}
