namespace Dornapel.Game.Blocks;

// Members that nothing calls. The rest of the class is in BigPenguinModel.cs.

public sealed partial class BigPenguinModel
{
    public void PlayLaugh() => Level.Show(this, LaughAnim);
}
