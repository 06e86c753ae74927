/*
 * Fills the rewards tab with two made-up events, then checks that a prize taken on the event
 * itself can't be claimed again in the inbox. The inbox is plugged in before the events are
 * raised, because it keeps only what it hears.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Inbox;

public sealed class InboxRewardsScene : AllEventsScene
{
    protected override void Build()
    {
        var inbox = App.Plug(new InboxFeature());
        EventInfo[] infos =
        [
            new()
            {
                eventName = "Daily Bonus",
                eventIconSprite = "shop/SideDailyBonus",
                rewardDataIfCanCollect = [new(RewardTypes.Coin, 100)],
            },
            new() { eventName = "Chef's Savings", eventIconSprite = "shop/SideSavings" },
        ];
        foreach (var info in infos)
        {
            info.status = EventStatus.canCollect;
            info.eventCollectMessage = "Events/Collect";
            // A real event would mark its reward as collected here.
            info.eventAction = () => { };
            Game.Vexo_GameDelegates.Raise_OnEventDataUpdate(info);
        }

        Fill(level: 27);
        OpenHome();
        // Set before opening, since the panel starts on this tab.
        inbox.openTabIndex = Vexo_InboxPanelController.RewardsTab;
        var panel = inbox.OpenInBoxPanel();

        Step("take the hunt's prize elsewhere", () =>
            Events.AllMyEventsGameObject.First(one => one is { EventName: EventKeys.TaskHunt, HasClaimAvailable: true })
                .CollectEventRewards());
        // Claim makes the events report again first, so it judges the hunt as it is after the
        // prize was taken.
        Expect("it can't be taken here too", () => inbox.Claim("Event/TaskHunt") is null);
        Step("look for messages", () => Click(panel.tabButtons[Vexo_InboxPanelController.MessageTab]));
    }
}
