using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The top bar first shows the stars that it showed last, and then counts up to those that the player has.</summary>
internal sealed class StarCountUp
{
    private const double StepTime = 0.5;

    /// <summary>More stars than this come in larger strides: nobody waits a minute for a counter.</summary>
    private const int MostSteps = 4;

    private int Stars => ui.Game.MyDB.GetRewardData(RewardTypes.Star);

    private readonly Ui ui;
    private readonly UICanvasController screen;
    private IDisposable? keptOff;
    private int unseen;

    public StarCountUp(Ui ui, UICanvasController screen)
    {
        this.ui = ui;
        this.screen = screen;
        KeepOff(Stars - ui.Game.SPrefs.GetInt(DBKeys.LastBuildRecorded));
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

    /// <summary>Shows them all at once.</summary>
    public void Skip()
    {
        KeepOff(0);
        UpdateTopUIBuildInfo();
    }

    private IEnumerable<Wait> Count(Action then)
    {
        screen.BlockInput(true, nameof(StarCountUp));
        for (var steps = Math.Min(unseen, MostSteps); steps > 0; steps--)
        {
            yield return Stars > 1 ? Wait.Seconds(StepTime) : Wait.Frames(1);
            KeepOff(unseen - unseen / steps);
            screen.TopBar.TopUIBuildText.Icon.DoClickAnimation();
        }
        ui.Stage.Sound("HammerReachUpperBar");
        UpdateTopUIBuildInfo();
        screen.BlockInput(false);
        then();
    }

    private void KeepOff(int stars)
    {
        keptOff?.Dispose();
        unseen = Math.Max(0, stars);
        keptOff = unseen > 0 ? ui.ItemMover.KeepOffCounters([new(RewardTypes.Star, unseen)], screen.Life) : null;
    }

    private void UpdateTopUIBuildInfo()
    {
        if (ui.Game.SPrefs.GetInt(DBKeys.LastBuildRecorded) != Stars) ui.Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, Stars);
    }
}
