/*
 * Puts a badge on a button for a player at level 5, and checks what a press does to it.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

public sealed class NewBadgeScene : UiScene
{
    protected override void Build()
    {
        Game.SPrefs.SetInt(DBKeys.Level, 5);
        var condition = new UIT_OnEventUnlocks(Game);
        Add(new Vexo_RawImageAnimation(Ui.Art["shell/CoverBackdrop"], moveSpeedForAxis: new(0.02f)) { Size = Stage.Root.Size }, 540, 960);
        var button = Add(Ui.RoundButton("Events", "ui/Calendar", size: 180), 540, 960);
        var badge = button.Add(new Vexo_NewIndicatorItem(Ui, button, condition));

        Step("press", () => Click(button));
        // The badge must have left the button, and its condition must no longer hold either, which
        // shows that the press was remembered.
        Expect("the badge has gone", () => badge.Parent is null && !condition.CanPlayTutorial());
    }
}
