using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The state of the weekly menu's button on the home screen, and the panel that it opens.</summary>
public sealed class Vexo_WeeklyMenuUIButton(GameApp app, Vexo_WeeklyMenuManager menu)
{
    public const string Name = "Weekly menu";

    /// <summary>The share of the last level's progress that the bar already shows.</summary>
    private float landedShare;

    /// <summary>
    /// The state of the button, or null on a day without a challenge. After the claim, the button shows a closed menu instead of the dish.
    /// </summary>
    public SideButtonState? CheckForButtonEnable()
    {
        if (menu.GetCurrentActiveEvent() is not { } today) return null;
        var weeklyEventUISetData = today.UISetData;
        // Without a face, the button shows the event's usual picture: the closed menu.
        if (weeklyEventUISetData.isRewardClaimed) return new() { Caption = app.Ui.Texts["Claimed"] };
        return new()
        {
            Face = "quests/ButtonWeeklyMenu",
            Emblem = today.weeklyEventData.Dish,
            CanCollect = weeklyEventUISetData.CanClaimReward,
            EndsAt = today.ProgressEnd,
            Form = TimerTextStringType.DIGITAL_TEXT_FORMAT,
            Progress = float.Lerp(weeklyEventUISetData.Before(today.LastAddedProgress).Fill, weeklyEventUISetData.Fill, landedShare),
        };
    }

    /// <summary>Makes the panel of today's challenge. Returns null on a day without a challenge.</summary>
    /// <param name="added">The progress of the last level, if it has completed the challenge.</param>
    public Vexo_WeeklyMenuUIPanel? MakePanel(int added = 0) =>
        menu.GetCurrentActiveEvent() is { } today ? new(app, menu, today, added) : null;

    /// <summary>Opens the panel that <see cref="MakePanel"/> returns, if there is one.</summary>
    public Vexo_WeeklyMenuUIPanel? OnButtonClick_OpenUIPanel(int added = 0) => MakePanel(added) is { } panel ? app.Ui.Open(panel) : null;

    /// <summary>Animates the progress of the last level.</summary>
    /// <param name="then">Called at the end, with true if the challenge is completed and its panel has opened.</param>
    public void OnPlayKeyCollectAnimation(Vexo_BaseWeeklyMenu today, Action<bool> then)
    {
        var added = today.LastAddedProgress;
        if (app.Home.Find(Name) is not SideButton button)
        {
            End();
            return;
        }

        button.Life.AtEnd(() => landedShare = 0);
        Vexo_WeeklyMenuMainButtonUIAnimations.OnPlayKeyCollectAnimation(app.Ui, button, today.weeklyEventData.Dish, added, ShowShare, End);

        void ShowShare(float share)
        {
            landedShare = share;
            button.Refresh();
        }

        void End()
        {
            today.ClearLastAddedProgressData();
            // The bar now shows all progress. The share starts at 0 again for the next level.
            landedShare = 0;
            var panel = today.CanCollectRewards ? OnButtonClick_OpenUIPanel(added) : null;
            then(panel is not null);
        }
    }
}
