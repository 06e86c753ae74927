namespace Dornapel.Game.Home;

/// <summary>
/// A label for the testers, who can play some types automatically. What the game shows depends on <see cref="DecorationObjectType"/>.
/// </summary>
public enum TaskType
{
    None = 0,
    Dusty = 1,
    Renovate = 2,
    OldNew = 3,
}
