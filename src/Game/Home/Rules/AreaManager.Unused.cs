namespace Dornapel.Game.Home;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class AreaManager
{
    public bool IsAnyAreaLoaded => Active is not null;
}
