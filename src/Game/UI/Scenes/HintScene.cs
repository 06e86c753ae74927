/*
 * Opens a hint of three pictures and checks that neither a click nor Escape closes it while it
 * appears, and that a press does so later.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class HintScene : UiScene
{
    protected override void Build()
    {
        var hint = Ui.Open(new ThreeThings(Ui));

        Step("click and press Escape while the hint appears", () =>
        {
            Click(hint);
            Type(Key.Escape);
        });
        Expect("the hint stays", () => hint.IsOpen);
        LetTimePass("wait");
        // The same click had no effect in the first step; now the appearance is over and it closes
        // the hint.
        Step("press anywhere", () => Click(hint));
        Expect("the hint is gone", () => hint.Parent is null);
    }

    private sealed class ThreeThings : BaseHintUIView
    {
        public ThreeThings(Ui ui) : base(ui)
        {
            Body.Add(new Sprite(ui.Art["drops/Bomb"]) { Place = new(320, 500), Size = new(300) });
            Body.Add(new Sprite(ui.Art["rewards/Star"]) { Place = new(760, 920), Size = new(300) });
            Body.Add(new Sprite(ui.Art["ui/Trophy"]) { Place = new(320, 1340), Size = new(300) });
        }
    }
}
