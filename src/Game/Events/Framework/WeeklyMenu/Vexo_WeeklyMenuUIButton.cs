using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Framework;

/// <summary>The weekly menu on the home screen: what its button shows, and what it tells the inbox.</summary>
public sealed class Vexo_WeeklyMenuUIButton
{
    public const string Name = "Weekly menu";

    /// <summary>What the inbox is told. Its action only marks the challenge: the inbox grants the list, in the same write.</summary>
    public EventInfo thisEvent { get; } = new() { eventName = "WeeklyMenu/Title", eventCollectMessage = "WeeklyMenu/Collect" };

    private readonly GameApp app;
    private readonly Vexo_WeeklyMenuManager menu;

    /// <summary>So much of what the last level brought has reached the bar.</summary>
    private float landed;

    public Vexo_WeeklyMenuUIButton(GameApp app, Vexo_WeeklyMenuManager menu)
    {
        (this.app, this.menu) = (app, menu);
        menu.onWeeklyEventStateChanged.Listen(TellTheInbox, app.Life);
    }

    /// <summary>Null on a day without a challenge.</summary>
    public SideButtonState? State()
    {
        if (menu.GetCurrentActiveEvent() is not { UISetData: var data } today) return null;
        if (data.isRewardClaimed) return new() { Face = "quests/ButtonWeeklyMenuLocked", Caption = app.Ui.Texts["Claimed"] };
        return new()
        {
            Emblem = today.weeklyEventData.Dish,
            CanCollect = data.CanClaimReward,
            EndsAt = today.ProgressEnd,
            Progress = float.Lerp(data.Before(today.LastAddedProgress).Fill, data.Fill, landed),
        };
    }

    /// <summary>Null on a day without a challenge.</summary>
    /// <param name="added">What the last level has brought, when that has met the goal.</param>
    public Vexo_WeeklyMenuUIPanel? OnButtonClick_OpenUIPanel(int added = 0) =>
        menu.GetCurrentActiveEvent() is { } today ? app.Ui.Open(new Vexo_WeeklyMenuUIPanel(app, menu, today, added)) : null;

    /// <summary>Shows what the last level has brought.</summary>
    /// <param name="then">Hears whether the goal is met, and the panel has opened.</param>
    public void OnPlayKeyCollectAnimation(Vexo_BaseWeeklyMenu today, Action<bool> then)
    {
        var added = today.LastAddedProgress;
        if (app.Home.Find(Name) is not SideButton button) End();
        else
        {
            button.Life.AtEnd(() => landed = 0);
            Vexo_WeeklyMenuMainButtonUIAnimations.OnPlayKeyCollectAnimation(app.Ui, button, today.weeklyEventData.Dish, added, share =>
            {
                landed = share;
                button.Refresh();
            }, End);
        }

        void End()
        {
            today.ClearLastAddedProgressData();
            landed = 0;
            then(today.CanCollectRewards && OnButtonClick_OpenUIPanel(added) is not null);
        }
    }

    private void TellTheInbox()
    {
        var today = menu.GetCurrentActiveEvent();
        var status = today is { CanCollectRewards: true } ? EventStatus.canCollect
            : today is { AreRewardsClaimed: true } ? EventStatus.completedAndCollected
            : EventStatus.notRunning;
        if (status == thisEvent.status) return;
        (thisEvent.status, thisEvent.eventIconSprite) = (status, today?.weeklyEventData.Dish ?? "quests/MenuCard");
        thisEvent.eventAction = today is null ? null : today.CollectEventRewards;
        thisEvent.rewardDataIfCanCollect = today?.weeklyEventData.Rewards ?? [];
        app.Game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
    }
}
