using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A number of extra moves, on a green disc.</summary>
internal sealed class MovesCoin : Sprite
{
    public MovesCoin(Ui ui, int moves, float size) : base(ui.Art["ui/ButtonRoundGreen"])
    {
        Size = new(size);
        Add(ui.Heading($"+{moves}", size * (moves > 9 ? 0.36f : 0.46f), Theme.Green)).Anchor = new(0.49f, 0.44f);
    }
}
