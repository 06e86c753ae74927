using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows the old number of stars in the top bar first, and then counts up to the current one.</summary>
internal sealed class StarCountUp
{
    private const double StepTime = 0.5;

    /// <summary>The maximum number of steps, so that the player never waits long for the counter.</summary>
    private const int MaxSteps = 4;

    private int OwnedStars => ui.Game.MyDB.GetRewardData(RewardTypes.Star);

    private readonly Ui ui;
    private readonly UICanvasController screen;
    private IDisposable? hold;

    /// <summary>The number of stars that the counter doesn't show yet.</summary>
    private int unseen;

    public StarCountUp(Ui ui, UICanvasController screen)
    {
        this.ui = ui;
        this.screen = screen;
        SetUnseen(OwnedStars - ui.Game.SPrefs.GetInt(DBKeys.LastBuildRecorded));
        ui.Game.MyDB.RewardTypeAmountChange.Listen(change =>
        {
            if (change.ItemType == RewardTypes.Star && unseen == 0) UpdateTopUIBuildInfo();
        }, screen.Life);
    }

    public void StartCollection(Action then)
    {
        if (unseen > 0) screen.Clock.Run(Count(then), screen.Life);
        else
        {
            Skip();
            then();
        }
    }

    /// <summary>Shows the current number at once.</summary>
    public void Skip()
    {
        SetUnseen(0);
        UpdateTopUIBuildInfo();
    }

    private IEnumerable<Wait> Count(Action then)
    {
        screen.BlockInput(isBlocked: true, nameof(StarCountUp));
        for (var stepsLeft = Math.Min(unseen, MaxSteps); stepsLeft > 0; stepsLeft--)
        {
            var isPlayersOnlyStar = OwnedStars <= 1;
            yield return isPlayersOnlyStar ? Wait.Frames(1) : Wait.Seconds(StepTime);
            SetUnseen(unseen - unseen / stepsLeft);
            screen.TopBar.TopUIBuildText.Icon.DoClickAnimation();
        }
        ui.Stage.Sound("HammerReachUpperBar");
        UpdateTopUIBuildInfo();
        screen.BlockInput(isBlocked: false);
        then();
    }

    private void SetUnseen(int stars)
    {
        hold?.Dispose();
        unseen = Math.Max(0, stars);
        hold = unseen > 0 ? ui.ItemMover.KeepOffCounters([new(RewardTypes.Star, unseen)], screen.Life) : null;
    }

    /// <summary>Stores that the player has seen all their stars. The counter changes by itself.</summary>
    private void UpdateTopUIBuildInfo()
    {
        if (ui.Game.SPrefs.GetInt(DBKeys.LastBuildRecorded) != OwnedStars) ui.Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, OwnedStars);
    }
}
