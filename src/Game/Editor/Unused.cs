namespace Dornapel.Game.Editor;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class LevelFiles
{
    public bool CanFindLevel(LevelAddress address) => Read(address) is not null;
}
