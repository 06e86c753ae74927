namespace Dornapel.Game.Home;

/// <summary>
/// The type by which testers choose tasks to play automatically. What the game shows depends on <see cref="DecorationObjectType"/>.
/// </summary>
public enum TaskType
{
    None = 0,
    Dusty = 1,
    Renovate = 2,
    OldNew = 3,
}
