/*
 * Registers the home's lessons with one controller, which plays the first due lesson as a step of
 * the homecoming. The order of the Teach calls is therefore their priority, and lessons added
 * later through Controller come after these. The first task, the daily bonus and the savings are
 * taught only if Find returns what they need while this method runs. The tester actions start
 * lessons directly, due or not.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

/// <summary>Short lessons that introduce parts of the home when the player first needs them.</summary>
public sealed class LessonsFeature : IFeature
{
    /// <summary>Later features add their own lessons here.</summary>
    public UITutorialController Controller { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var teacher = new UITutorialController(app);
        Controller = teacher;
        // The lessons that the tester has tried, to play them again in a row.
        List<IUITutorialBase> toTestHint = [];
        if (app.Find<RoomsFeature>() is not null) Teach("First task", new UITutorial_AreaBuild(game));
        if (app.Find<DailyBonusFeature>()?.Bonus is { } bonus)
            Teach("Daily bonus", new UITutorial_DailyReward(game, teacher.UiTutorialsStatus, bonus));
        if (app.Find<SavingsFeature>()?.PiggyBank is { } bank)
            Teach("Savings", new Vexo_UITutorial_ChefsSavingsUnlock(game, teacher.UiTutorialsStatus, bank));
        Teach("Boosters", new UITutorial_BoosterUnlock(game.SPrefs));
        app.Sockets.HomeSteps.Add(teacher, HomeStepOrder.Lesson);
        // The list is copied at the press, so it holds what was tried by then: A, B, A plays A,
        // then B.
        app.Sockets.TesterActions.Add(new("Lessons", "All that were tried, in a row", () => teacher.StartTestHints([.. toTestHint])));
        // This clears only the shared record. The first task, the boosters and the events page
        // keep their marks under keys of their own.
        app.Sockets.TesterActions.Add(new("Lessons", "Forget which were seen", teacher.UiTutorialsStatus.ResetKeys));
        app.Sockets.TesterActions.Add(new("Lessons", "Forget those of events", teacher.UiTutorialsStatus.ClearTutorialStats));
        // The label decides only once, when it is made, whether to show, so entering the scene
        // makes a new one.
        app.SceneController.Entered.Listen(scene =>
        {
            if (scene != MyScenes.LevelScene) return;
            teacher.UiTutorialsStatus.EnsureStored();
            var hasEventsPage = app.Sockets.Pages.All.Any(page => page.Page == HomePage.Events);
            if (hasEventsPage && teacher.AtHome(nameof(HomePage.Events)) is Button tab)
                tab.Add(new Vexo_NewIndicatorItem(app.Ui, tab, new UIT_OnEventUnlocks(game)));
        }, app.Life);

        void Teach(string name, IUITutorialBase lesson)
        {
            teacher.Add(lesson);
            app.Sockets.TesterActions.Add(new("Lessons", name, () =>
            {
                if (!toTestHint.Contains(lesson)) toTestHint.Add(lesson);
                teacher.StartNewTutorialFromQueue(lesson);
            }));
        }
    }
}
