using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The two shows on the page of the pass. While one plays, only the page's cross works. Any other press ends the show, and the page then
/// shows what is stored.
/// </summary>
public sealed class Vexo_VerirEduzUIPanelAnimation(Ui ui, Vexo_VerirEduzUIPanel seasonPassUIPanel, Vexo_VerirEduzController pass)
{
    public bool IsPlaying => skipArea is not null;

    private Vexo_VerirEduzPanelUIData Live => Vexo_VerirEduzPanelUIData.Live(pass);

    private KeyBar Header => seasonPassUIPanel.Header;

    /// <summary>Covers the page during a show. A press on it ends the show.</summary>
    private TouchAreaDetector? skipArea;

    /// <summary>Shows how the newest key completes a step or, after the last step, puts more coins into the Bonus Bank.</summary>
    /// <param name="then">Called at the end of the show, unless the player has skipped it to use the page.</param>
    public void OnPlayKeyClaimAnimation(Action? then = null)
    {
        Skip();
        // The show leads from keyMinusData, the state before the step's last key, to defaultData, the state now.
        var defaultData = Live;
        var keysAtCompletion = defaultData.State.totalKeysCollected - defaultData.State.currentSeasonPassProgress;
        var keyMinusData = defaultData.WithKeys(Math.Max(0, keysAtCompletion - 1));
        seasonPassUIPanel.SetUI(keyMinusData);
        seasonPassUIPanel.SnapToCurrentOpenLevel();
        Play(FillHeader(keyMinusData, defaultData).Concat(OnKeyAnimationOver(keyMinusData, defaultData)), then);
    }

    /// <summary>Bursts the locks after the purchase, and shows what can be claimed now.</summary>
    public void OnPlayPassClaimAnimations()
    {
        Skip();
        var notPurchasedSeasonPassData = Live with { Chest = Live.Chest with { IsBought = false } };
        seasonPassUIPanel.SetUI(notPurchasedSeasonPassData);
        seasonPassUIPanel.SnapToZero();
        Play(BreakLocks(), then: null);
    }

    public void Skip()
    {
        if (!IsPlaying) return;
        OnAnimationOver();
        seasonPassUIPanel.SetUI();
        seasonPassUIPanel.SnapToCurrentOpenLevel();
    }

    private static void Swell(Node node) => node.Grow(1.5f, 0.3).Then().Shrink(1, 0.3);

    private void Play(IEnumerable<Wait> steps, Action? then)
    {
        skipArea = seasonPassUIPanel.Body.Add(
            new TouchAreaDetector { Name = "Skip", Size = seasonPassUIPanel.Size, Pivot = Node.TopLeft, IsMain = true });
        skipArea.Pressed += Skip;
        seasonPassUIPanel.Clock.Run(PlayToEnd(), skipArea.Life);

        IEnumerable<Wait> PlayToEnd()
        {
            foreach (var step in steps) yield return step;
            OnAnimationOver();
            then?.Invoke();
        }
    }

    private void OnAnimationOver()
    {
        skipArea?.Remove();
        skipArea = null;
        // SetUI would also redraw the rows, which may still be moving.
        seasonPassUIPanel.SetSeasonPassPanelData();
    }

    private IEnumerable<Wait> FillHeader(Vexo_VerirEduzPanelUIData keyMinusData, Vexo_VerirEduzPanelUIData defaultData)
    {
        yield return Wait.Seconds(0.5);
        Change(seconds: 2, share => Header.seasonPassProgressFill.Value = float.Lerp(keyMinusData.State.Share, 1, share));
        yield return Wait.Seconds(0.5);
        ui.Stage.Sound("xmassPassSparkle");
        Header.ShowKeys(keyMinusData.seasonPassProgress + 1, keyMinusData.nextSeasonPassProgressTarget);
        yield return Wait.Seconds(0.8);
        Swell(Header.currentPassProgressText);
        Swell(Header.seasonPassIndexTextParent);
        yield return Wait.Seconds(0.3);
        Header.ShowKeys(defaultData.seasonPassProgress, defaultData.nextSeasonPassProgressTarget);
        Header.RefreshPassTargetUI(defaultData);
        foreach (var node in new[] { Header, Header.seasonPassIndexTextParent })
            ui.ItemMover.PlayHitParticle(node.ToSurface(node.Size / 2));
        // The bar's two seconds of filling end with this wait. One more frame keeps that motion from undoing the refresh.
        yield return Wait.Seconds(0.4 + Clock.Frame);
        Header.RefreshUI(defaultData);
        yield return Wait.Seconds(0.5 - Clock.Frame);
    }

    private IEnumerable<Wait> OnKeyAnimationOver(Vexo_VerirEduzPanelUIData keyMinusData, Vexo_VerirEduzPanelUIData defaultData)
    {
        if (seasonPassUIPanel.RowOf(keyMinusData.nextSeasonPassRewardIndex) is { } done)
        {
            done.OnPlayTargetOutAnimation();
            yield return Wait.Seconds(1);
            done.OnPlayProgressFillAnimation();
            done.Free.OnPlayClaimButtonPopAnimation();
            done.Gold.OnPlayClaimButtonPopAnimation();
            Change(seconds: 1, share =>
            {
                foreach (var row in seasonPassUIPanel.GetCells()) row.ShowRail(float.Lerp(keyMinusData.Rail, defaultData.Rail, share));
            });
        }

        if (defaultData.isSeasonPassCoinsChestActive)
        {
            seasonPassUIPanel.rewardsScrollView.ScrollTo(seasonPassUIPanel.rewardsScrollView.End, 0.5);
            yield return Wait.Seconds(0.5);
            seasonPassUIPanel.seasonPassCoinChestUI?.OnPlayChestActiveAnimation();
            yield return Wait.Seconds(1.8);
            yield break;
        }

        seasonPassUIPanel.SetSeasonPassPanelData(defaultData);
        seasonPassUIPanel.SnapToCurrentOpenLevel(animationTime: 1);
        yield return Wait.Seconds(1);
        seasonPassUIPanel.RowOf(defaultData.nextSeasonPassRewardIndex)?.OnPlayTargetInAnimation();
        yield return Wait.Seconds(1);
    }

    private IEnumerable<Wait> BreakLocks()
    {
        yield return Wait.Seconds(1);
        var slots = seasonPassUIPanel.GetCells().Select(row => row.Gold).ToList();
        ui.Stage.Sound("xmassPassSparkle");
        slots.ForEach(slot => slot.OnPlayLockObjectOutAnimation());
        yield return Wait.Seconds(1);
        ui.Stage.Sound("BellReach");
        slots.ForEach(slot => slot.OnPlayTargetScaleAnimation());
        yield return Wait.Seconds(0.2);
        // The golden reward of step 0 was paid with the purchase, so it gets a tick. The others can now be claimed.
        seasonPassUIPanel.RowOf(step: 0)?.Gold.OnPlayTickObjectAnimation();
        foreach (var (i, slot) in slots.Skip(1).Index()) slot.OnPlayClaimButtonPopAnimation(i * 0.2);
        yield return Wait.Seconds(0.5);
        seasonPassUIPanel.seasonPassCoinChestUI?.RefreshUI(pass.seasonPassCoinsChest);
    }

    // The motion belongs to the area, so it ends with the show.
    private void Change(double seconds, Action<float> show) => skipArea!.Begin().Change(seconds, share => show((float)share));
}
