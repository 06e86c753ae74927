using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The heart after a lost level: broken, or whole if the level was started with unlimited lives.</summary>
public sealed class TryAgainViewController : Sprite
{
    public TryAgainViewController(Ui ui, bool startedLevelWithUnlimitedLife, float size = 320)
        : base(ui.Art[startedLevelWithUnlimitedLife ? "rewards/UnlimitedLife" : "rewards/LifeBroken"]) => Size = new(size);
}
