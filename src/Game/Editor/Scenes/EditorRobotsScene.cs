/*
 * Starts twelve robot plays of level 3 from the editor, waits until they are done, and checks that
 * the panel's text counts them all.
 */
using Dornapel.Game.DevTools.Driving;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

public sealed class EditorRobotsScene : EditorSceneBase
{
    protected override void Build()
    {
        OpenLevel(3);
        Game.Preferences.Set("LevelTestSettings-Repeat", "12");
        Press("Robots");
        Press("Start");
        // Waits for the robots.
        Stage.Clocks.Mailbox.Settle();
        Expect("all plays are counted", () => new StageReader(Stage, Input).Texts().Contains("12 of 12 plays"));
    }
}
