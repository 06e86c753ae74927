namespace Dornapel.Game.Editor;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class LevelFiles
{
    public bool CanFindLevel(LevelAddress address) => Read(address) is not null;
}
