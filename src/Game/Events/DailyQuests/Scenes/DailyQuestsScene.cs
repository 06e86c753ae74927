using Dornapel.Game.Economy;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.DailyQuests;

public sealed class DailyQuestsScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new EventsFeature());
        Plug(new EventsPageFeature());
        var redQuest = Game.Figures.Read<DailyQuestsData>()!.AllQuests.First(quest => quest.TaskId == QuestID.collectRedCubes);
        var day = new DailyQuestData
        {
            storedRunningEvents =
            [
                new(QuestID.collectRedCubes, redQuest.RequiredAmount),
                new(QuestID.completeLevels, 1),
                new(QuestID.spendCoin, 200, rewardCollected: true),
            ],
            taskDate = Timers.Text(Game.Days.Now),
        };
        Game.SPrefs.SetString(DBKeys.dailyQuestData, JsonSupport.Serialize(day));
        var feature = Plug(new DailyQuestsFeature());
        Ui.SceneLayer.Add(App.Home.Make().View);
        var view = feature.Open()!;
        var cards = view.sceneTaskCards;

        Step("claim the first", () => Click(cards[0].claimBtnObj!));
        Step("take the chest", SkipShows);
        LetTimePass("see it stamped");
        LetTimePass("see it slide");
        Expect("it is paid, and lies above the one that was claimed before", () => Coins == 550 && view.sceneTaskCards[1] == cards[0]);
        Step("exchange the open one", () => Click(cards[1].RefreshBtn!));
        Expect("another has its place", () =>
            cards[1] is { activeQuest.taskInfo.TaskId: not QuestID.completeLevels, progressBarImage.Value: 0 });
        Step("meet it", () => cards[1].activeQuest.CollectedTarget(1000));
        Expect("it can be claimed", () => cards[1].claimBtnObj is not null);
        Step("leave it open over midnight", () => Game.Calendar.Jump(TimeSpan.FromDays(1)));
        LetTimePass("wait");
        Expect("there are three new ones", () => cards.All(card => card is { Look: QuestStatus.Active, progressBarImage.Value: 0 }));
        Step("go back", () => Type(Key.Escape));
        Expect("it is gone", () => view.Parent is null);
    }
}
