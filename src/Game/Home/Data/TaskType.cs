namespace Dornapel.Game.Home;

public enum TaskType
{
    None = 0,
    Dusty = 1,
    Renovate = 2,
    OldNew = 3,
}
