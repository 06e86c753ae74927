using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>Three quests a day, with an entry on the events page and rewards in the inbox.</summary>
public sealed class DailyQuestsFeature : IFeature
{
    public const string EntryName = "Quests";

    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_DailyQuests? Quests { get; private set; }

    /// <summary>The page of the quests, or null while it isn't open.</summary>
    public Vexo_DailyQuestViewController? View { get => field is { Life.HasEnded: false, IsSolid: true } ? field : null; private set; }

    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<DailyQuestsData>() is not { } data) return;
        var quests = new Vexo_DailyQuests(events, data);
        Quests = quests;
        events.Show(quests, new(EntryName, Screen)
        {
            Places = EventPlaces.Entry,
            Button = _ => new() { Count = quests.CompletedCount },
        });
        app.Sockets.LevelListeners.Add(quests.Counters, LevelListenerOrder.DailyQuests);
        app.Sockets.LevelStakes.Add(() =>
            new("goals/LevelWinNoLose", quests.WinsAtStake) { Standing = $"{quests.WinsAtStake}/{Zid3_DailyQuest.StreakLength}" });
        app.OnComingHome(quests.ReplaceQuestsOutOfReach);
        app.Game.Paused.Listen(quests.Counters.HandOver, app.Life);
        app.Ending.Listen(quests.Counters.HandOver, app.Life);
        AddTesterActions(quests);

        // The quests open as a page, so there is no panel to return.
        Popup? Screen()
        {
            Open();
            return null;
        }
    }

    /// <summary>Opens the events page and covers it with the quests.</summary>
    public Vexo_DailyQuestViewController? Open()
    {
        if (Quests is null || View is not null) return View;
        var view = new Vexo_DailyQuestViewController(app.Ui, Quests);
        View = view;
        app.Find<EventsPageFeature>()?.Cover(view);
        // Without an events page to cover, the quests stand alone.
        if (view.Parent is null) app.Ui.SceneLayer.Add(view);
        return view;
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
            foreach (var quest in quests.activeQuests) change(quest.taskInfo);
        }
    }
}
