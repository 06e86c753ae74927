using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>Opens the screens of the pass, and leads from one to the next.</summary>
public sealed class SeasonPassScreens(GameApp app, Vexo_VerirEduzController pass)
{
    private const double PassOpeningDelay = 1;

    private bool isGiving;

    public Vexo_VerirEduzController Pass => pass;

    public Vexo_VerirEduzData CurrentPassData => pass.seasonPassData;

    public Ui Ui => app.Ui;

    public Words Name => Ui.Translate(CurrentPassData.passName);

    /// <summary>Null in a game without other players.</summary>
    public Community? Community => app.Find<TeamsFeature>()?.Community;

    private bool IsInTeam => Community is { Me.TeamID: not "" };

    /// <summary>Returns the page of the pass. If no pass is running, pays what the last one still owes, and returns null.</summary>
    public Popup? OnSeasonPassButtonClick()
    {
        app.Game.Calendar.CheckForTimeMismatchAndOpenPopUpIfMismatch();
        if (pass.IsSeasonPassActive) return new Vexo_VerirEduzUIPanel(this);
        ShowEndedPass();
        return null;
    }

    /// <summary>Opens the pass, shows the step that the last key has completed, and closes it again.</summary>
    public void OnSeasonPassKeyClaimAnimation(Action then)
    {
        var seasonPassPanel = Ui.Open(new Vexo_VerirEduzUIPanel(this));
        seasonPassPanel.Closed += then;
        seasonPassPanel.seasonPassUIPanelAnimation.OnPlayKeyClaimAnimation(seasonPassPanel.Close);
    }

    /// <param name="OnclickClose">Called when the player closes the panel, to lead back to the screen before.</param>
    public void OpenPassPurchasePanel(Action? OnclickClose = null) => Ui.Open(new Vexo_VerirEduzPurchaseUIPanel(this, OnclickClose));

    /// <summary>Replaces the page of the pass by the purchase. The page opens again if the player doesn't buy.</summary>
    public void OnSeasonPassPurchaseButtonClick()
    {
        if (!pass.CanPurchaseSeasonPass) return;
        Ui.Panels.OfType<Vexo_VerirEduzUIPanel>().LastOrDefault()?.Close();
        OpenPassPurchasePanel(() => Ui.Open(new Vexo_VerirEduzUIPanel(this)));
    }

    public void Shop_OnButtonClick_ActivatePass()
    {
        if (!pass.CanPurchaseSeasonPass)
        {
            Ui.Toast("Pass/Gone");
            return;
        }

        app.Find<ShopFeature>()?.Shop?.Close();
        OpenPassPurchasePanel(() => app.Doors.Open(Door.Shop));
    }

    public void OnSeasonPassPurchaseSuccessfull()
    {
        if (pass.OnSeasonPassPurchased() is not { } bought) return;
        GiveToTeam();
        Ui.Rewards.OnPlayAnimations(
            bought, OnSeasonPassClaimAnimation,
            new CartExtra("rewards/Life", $"{CurrentPassData.passRewardData.passPurchaseMaxLifeCount}"),
            new CartExtra(CurrentPassData.frameObjectIcon, Text: "", Target: () => app.Home.Find(nameof(Door.Profile))));
    }

    /// <summary>Sends the buyer's gift to their team. Without a team or a connection, a later call sends it.</summary>
    public void GiveToTeam()
    {
        if (isGiving || !pass.IsTeamGiftDue || !IsInTeam) return;
        var (kind, amount) = CurrentPassData.passRewardData.passPurchaseTeamMatesGiftData[0];
        isGiving = true;
        var sending = app.Find<TeamChatFeature>()?.Chat?.Handler.SendRiveZuraMessage(kind, amount, pass.Timer.GetEventStartDateTime);
        sending?.ThenWith(app.Life, app.Game.Log, isGiven =>
        {
            isGiving = false;
            if (isGiven) pass.OnTeamGiftGiven();
        });
    }

    public void OnButtonClick_LeaderBoard()
    {
        if (Community is { } community && community.CanActOnline()) Ui.Open(new Vexo_VerirEduzLeaderBoardPanel(community, pass));
    }

    public void CollectAllRewardsAndShowSummery() =>
        Deliver(pass.CollectAllRewardsAndGetCollectionSummary(), then: null, Ui.Texts["Pass/Bank"]);

    /// <summary>Pays and lists what an ended pass still owes, if anything.</summary>
    public void ShowEndedPass(Action? then = null) => Deliver(pass.SeasonPassClaimAll(), then);

    public void OnShowSeasonPassCollectionSummary(RewardList rewards, Action? then = null, Words? header = null) =>
        Ui.Rewards.OnShowRewardsCollectionSummary(rewards, then, header ?? Ui.Texts["Pass/Ended", ("name", Name)]);

    /// <summary>Lists the rewards, and lets them fly to their counters when the list is closed.</summary>
    private void Deliver(Granted? granted, Action? then, Words? header = null)
    {
        if (granted is null)
        {
            then?.Invoke();
            return;
        }

        var withheld = Ui.ItemMover.KeepOffCounters(granted.Rewards, app.Life);
        OnShowSeasonPassCollectionSummary(granted.Rewards, () =>
        {
            withheld.Dispose();
            Ui.Rewards.FlyToCounters(granted, then: then);
        }, header);
    }

    private void OnSeasonPassClaimAnimation()
    {
        var hold = Ui.Block("the pass is about to open", app.Life);
        Ui.Stage.Clocks.Real.After(PassOpeningDelay, () =>
        {
            hold.Release();
            if (!pass.IsSeasonPassPurchased) return;
            var panel = Ui.Open(new Vexo_VerirEduzUIPanel(this));
            panel.seasonPassUIPanelAnimation.OnPlayPassClaimAnimations();
        }, app.Life);
    }

    public Colour GetPassSecondaryColor() => Colour.Of(CurrentPassData.selectedBGColor);
}
