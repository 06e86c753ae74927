/*
 * Plays through a day of quests on the open page: claim, exchange, completion, midnight and
 * leaving. The day's record is stored before the feature is plugged in, so that the page starts
 * with one completed, one active and one collected quest.
 */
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
        // The amount comes from the figures, so the quest counts as completed whatever they
        // require.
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
        var completedCard = view.sceneTaskCards[0];
        var openCard = view.sceneTaskCards[1];

        Step("claim the first", () => Click(completedCard.claimBtnObj!));
        Step("take the chest", SkipShows);
        LetTimePass("see it stamped");
        LetTimePass("see it slide");
        // The claimed card has moved from place 0 to 1, behind the open quest but before the one
        // collected earlier.
        Expect("it is paid, and lies above the one that was claimed before", () =>
            Coins == 500 + 50 && view.sceneTaskCards[1] == completedCard);
        Step("exchange the open one", () => Click(openCard.RefreshBtn!));
        Expect("another quest takes its place", () =>
            openCard is { activeQuest.taskInfo.TaskId: not QuestID.completeLevels, progressBarImage.Value: 0 });
        // The quest that was drawn isn't known here. Its progress is cut to the required amount,
        // so a large number such as 1000 does no harm.
        Step("complete the new quest", () => openCard.activeQuest.CollectedTarget(1000));
        Expect("it can be claimed", () => openCard.claimBtnObj is not null);
        Step("leave the page open over midnight", () => Game.Calendar.Jump(TimeSpan.FromDays(1)));
        LetTimePass("wait");
        // An empty bar on an active card shows that no progress was carried over from yesterday.
        Expect("there are three new quests", () =>
            view.sceneTaskCards.Count(card => card is { Look: QuestStatus.Active, progressBarImage.Value: 0 }) == 3);
        Step("go back", () => Type(Key.Escape));
        Expect("the page is gone", () => view.Parent is null);
    }
}
