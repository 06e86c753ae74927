/*
 * Keeps one panel open while Tuesday's time runs out and Wednesday begins, to show that it follows
 * the calendar without being reopened.
 */
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

public sealed class WeeklyMenuScene : WeeklyMenuSceneBase
{
    protected override void Build()
    {
        var today = Serve(DayOfWeek.Tuesday, progress: 3);
        var panel = Feature.Button!.OnButtonClick_OpenUIPanel()!;

        // Levels still count at ProgressEnd itself, hence the extra second. Jump takes a duration,
        // not a time.
        Step("let the time run out", () => Game.Calendar.Jump(today.ProgressEnd.AddSeconds(1) - Game.Calendar.Now));
        LetTimePass("wait");
        Expect("Play is gone", () => !panel.playButton.IsVisible && panel.continueButton is { IsVisible: true, IsEnabled: false });
        // Two hours reach Wednesday only if Tuesday's levels count until about 22:00 or later.
        Step("leave it open over midnight", () => Game.Calendar.Jump(TimeSpan.FromHours(2)));
        LetTimePass("wait again");
        Expect("Wednesday is served", () => panel is { playButton.IsVisible: true, progressFillImage.Text: "0/45" });
    }
}
