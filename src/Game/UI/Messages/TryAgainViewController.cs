using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>What a lost level has cost: a broken heart, or nothing, if it was begun with unlimited lives.</summary>
public sealed class TryAgainViewController : Sprite
{
    public TryAgainViewController(Ui ui, bool startedLevelWithUnlimitedLife, float size = 320)
        : base(ui.Art[startedLevelWithUnlimitedLife ? "rewards/UnlimitedLife" : "rewards/LifeBroken"]) => Size = new(size);
}
