namespace Dornapel.Game.Blocks;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class BigPenguinModel
{
    public void PlayLaugh() => Level.Show(this, LaughAnim);
}
