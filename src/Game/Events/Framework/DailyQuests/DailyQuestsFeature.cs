/*
 * Plugs the daily quests into the app. PlugInto reads the figures, builds the quest rules and
 * hooks them and their counters to level, pause, day and scene signals, so that the day's draw is
 * checked again at many moments. Open then lays the view over a page. With broken figures Quests
 * stays null, nothing is registered and Open returns null. PlugInto has to come first, because it
 * stores the app whose Ui the view is built with.
 */
using Dornapel.Game.App;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Framework;

/// <summary>Three quests a day: an entry of the events page, and rewards for the inbox.</summary>
public sealed class DailyQuestsFeature : IFeature
{
    public const string EntryName = "Quests";

    /// <summary>Null when its figures are broken.</summary>
    public Vexo_DailyQuests? Quests { get; private set; }

    /// <summary>Null while it is not open.</summary>
    public Vexo_DailyQuestViewController? View { get => field is { Life.HasEnded: false, IsSolid: true } ? field : null; private set; }

    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        var (game, hub) = (app.Game, app.Game.Vexo_GameDelegates);
        if (game.Figures.Read<DailyQuestsData>() is not { } data) return;
        var quests = Quests = new(app, data);
        app.Sockets.LevelListeners.Add(quests.Counters, LevelListenerOrder.DailyQuests);
        game.Paused.Listen(quests.Counters.HandOver, app.Life);
        app.Ending.Listen(quests.Counters.HandOver, app.Life);
        game.Days.OnNewDay(quests.SetUpDailyQuest, app.Life);
        hub.onLevelWin.Listen(quests.SetUpDailyQuest, app.Life);
        hub.onUserDataChaged.Listen(quests.SetUpDailyQuest, app.Life);
        app.SceneController.Entered.Listen(_ => quests.SetUpDailyQuest(), app.Life);
        app.Home.onTabChanged.Listen(_ => View?.Remove(), app.Life);
        AddTesterActions(quests);
    }

    /// <summary>Lays the quests over a page.</summary>
    public Vexo_DailyQuestViewController? Open(Node page)
    {
        // Checked before the view is built, so that a view opened after a change of day doesn't
        // start from yesterday's quests.
        Quests?.SetUpDailyQuest();
        // View reads as null once its node has ended or is no longer solid, so a new one is made
        // then. Otherwise the existing view is returned and the page is ignored.
        return Quests is null ? null : View ??= page.Add(new Vexo_DailyQuestViewController(app.Ui, Quests) { Order = 100 });
    }

    private void AddTesterActions(Vexo_DailyQuests quests)
    {
        Add("Draw new quests", quests.CreateDailyTaskAgain);
        Add("Complete all", () => Each(info => quests.UpdateIntoCurrentTask(info.TaskId, info.RequiredAmount)));
        Add("Set all back", () => Each(info => quests.ResetTaskData(info.TaskId)));
        Add("Try the first card's reward", () =>
        {
            if (View is { sceneTaskCards: [var card, ..] }) View.RewardTest(card);
            else app.Ui.Toast("Open the daily quests first");
        });

        void Add(string name, Action run) => app.Sockets.TesterActions.Add(new("Daily quests", name, run));

        void Each(Action<Vexo_QuestScriptable> change)
        {
            // Reading activeQuests builds a new list, so the loop isn't disturbed when a change
            // rewrites and reorders the stored record.
            foreach (var quest in quests.activeQuests) change(quest.taskInfo);
        }
    }
}
