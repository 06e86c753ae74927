/*
 * Draws the bank as a card below the last step, with a short piece of rail that leads into it. The
 * constructor builds the pieces for all states once, and RefreshUI then only swaps pictures and
 * shows or hides them, according to the chest that it is given. That chest may be older than the
 * stored one while an animation runs; OnPlayChestActiveAnimation brings the card up to date from
 * the stored chest. A press on the bank reads the stored chest, too.
 */
using System.Numerics;
using Dornapel.Game.Economy;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The Bonus Bank at the end of the tracks.</summary>
public sealed class Vexo_VerirEduzCoinChestUI : Node
{
    public Button Bank { get; }

    public Button claimButtonParent { get; }

    private Ui Ui => screens.Ui;

    private readonly SeasonPassScreens screens;
    /// <summary>
    /// Kept because its picture turns golden when the bank becomes active.
    /// </summary>
    private readonly Panel rail;
    private readonly Sprite picture;
    private readonly Sprite rays;
    private readonly Sprite lockParent;
    private readonly Sprite claimedParent;
    private readonly Label coins;
    private readonly Row coinsParent;
    private readonly Node chestText;
    private readonly Column contents;

    public Vexo_VerirEduzCoinChestUI(SeasonPassScreens screens, SeasonPassCoinsChest chest)
    {
        this.screens = screens;
        Size = new(Stage.Width, 616);
        Clock = screens.Ui.Stage.Clocks.Real;
        // Cuts the 200 units of rail down to the middle 80, so 60 are hidden at each end and the
        // rail seems to run on from the last row.
        var visibleRail = Add(new Node { Size = new(44, 80), HidesOverflow = true }).At(0.5f, 0, 0, 39);
        rail = visibleRail.Add(new Panel(Ui.Art["season/RailEmpty"]) { Size = new(44, 200) }).At(0.5f, 0.5f);
        var card = Add(new Panel(Ui.Art["season/PassPanel"]) { Size = new(960, 530) }).At(0.5f, 0, 0, 300);
        var inside = card.Add(new Node { Size = card.Size - new Vector2(36, 48), HidesOverflow = true, Corner = 30 }).At(0.5f, 0.5f, 0, -6);
        rays = inside.Add(Ui.Rays(820)).At(0.24f, 0.52f);

        Bank = card.Add(new BareButton(Ui.Art) { Name = "Bonus Bank", Size = new(420) }).At(0.25f, 0.49f);
        Bank.Pressed += OnShowInfoPopUp;
        picture = Bank.Content.Add(Ui.Picture("season/BonusBank", 420));
        lockParent = Bank.Add(Ui.Picture("season/PassLock", 150)).At(0.84f, 0.1f);
        // The lock turns about a point near its top, so it swings as if it hung there.
        lockParent.Pivot = new(0.5f, 0.1f);
        coins = Ui.Heading("", TypeSize.Large, Theme.Purple);
        coinsParent = Bank.Add(new Row(Gap.Tiny, Ui.Picture("rewards/Coin", 76), coins)).At(0.5f, 0.96f);

        var title = Ui.Heading(Ui.Texts["Pass/Bank"], 70, Theme.Purple);
        title.Colour = Ink.Gold;
        title.Wraps = false;
        var chestString = Ui.Texts["Pass/BankText", ("name", screens.Name), ("stage", screens.CurrentPassData.LastStep)];
        // Collects what is open on the tracks as well as the bank, and goes on to the summary.
        claimButtonParent = Ui.Button(Ui.Texts["Claim"], screens.CollectAllRewardsAndShowSummery, Tint.Green);
        claimedParent = Ui.Picture("ui/Checkmark", 132);
        chestText = Ui.Heading(chestString, TypeSize.Small - 2, Theme.Purple);
        var otherRewards = screens.CurrentPassData.passRewardData.seasonPassChestRewardData;
        // Without other rewards the row with the plus is left out, and only the note stays.
        contents = new(Gap.Small,
            otherRewards.Count == 0 ? null
                : new Row(Gap.Small, Ui.Heading("+", TypeSize.Large, Theme.Purple), new RewardGrid(Ui, otherRewards, 84)),
            Ui.Heading(Ui.Texts["Pass/BankOnce"], TypeSize.Small - 2, Theme.Purple));
        card.Add(new Column(Gap.Small, title, chestText, contents, claimButtonParent, claimedParent) { Width = 440 }).At(0.725f, 0.48f);
        RefreshUI(chest);
    }

    /// <summary>
    /// Sets all that depends on the state, so it can be called at any time and in any order of
    /// states.
    /// </summary>
    public void RefreshUI(SeasonPassCoinsChest chest)
    {
        var state = chest.seasonPassCoinsChestState;
        // Relies on the order of the enum's values: the state that is ready to claim and those
        // after it show an open bank without a lock.
        var isOpen = state >= SeasonPassCoinsChestState.READY_TO_CLAIM_REWARDS;
        rail.Picture = Ui.Art[chest.IsSeasonPassChestActive ? "season/RailGold" : "season/RailEmpty"];
        picture.Picture = Ui.Art[isOpen ? "season/BonusBankOpen" : "season/BonusBank"];
        lockParent.IsVisible = !isOpen;
        rays.Opacity = chest.IsSeasonPassChestActive ? 0.7f : 0.2f;
        claimButtonParent.IsVisible = chest.CanClaimSeasonPassCoinsChest;
        claimedParent.IsVisible = chest.IsSeasonPassCoinsChestRewardCollected;
        // The contents and the text swap places in one column: what the bank holds is listed while
        // it can be claimed, and the explanation stands there before and after.
        contents.IsVisible = chest.CanClaimSeasonPassCoinsChest;
        chestText.IsVisible = !chest.CanClaimSeasonPassCoinsChest;
        // A claimable bank shows its coins even if there are 0. Otherwise they show only while
        // some are saved and not yet collected: 300 coins in a locked bank are shown, 0 coins or a
        // collected bank's are not.
        coinsParent.IsVisible = chest.CanClaimSeasonPassCoinsChest
            || (chest.currentCoinsCount > 0 && !chest.IsSeasonPassCoinsChestRewardCollected);
        coins.Text = $"{chest.currentCoinsCount}";
    }

    /// <summary>Rocks and squashes the bank, which springs up again in its new state.</summary>
    public void OnPlayChestActiveAnimation() => picture.Begin()
        .RotateTo(7, 0.1).Then().RotateTo(-7, 0.14).Then().RotateTo(7, 0.14).Then().RotateTo(-7, 0.14)
        .Then().RotateTo(0, 0.08).ScaleTo(1.14f, 0.82f, 0.14)
        .Then(() =>
        {
            // Runs while the bank is squashed, which hides the change of picture. The chest is
            // read only now, so the card shows what is stored at this moment.
            RefreshUI(screens.Pass.seasonPassCoinsChest);
            Ui.Stage.Sound("ChestOpenClip");
            Ui.ItemMover.PlayCoinSpray(picture.ToSurface(picture.Size / 2));
        }).ScaleTo(1, 1, 0.4, AutoEase.BackOut);

    private void OnShowInfoPopUp()
    {
        var chest = screens.Pass.seasonPassCoinsChest;
        // The swing depends on what the card shows, the bubble on what is stored. A pass that
        // isn't bought gets the text about the lock. A bought one gets a bubble only once the bank
        // is active; before that, the swing is the whole answer.
        if (lockParent.IsVisible) lockParent.OnPlayLockAnimation();
        if (!chest.IsBought) Ui.ShowBubble(Bank, Ui.Texts["Pass/BankLocked", ("name", screens.Name)]);
        else if (chest.IsSeasonPassChestActive)
            Ui.ShowBubble(Bank, Ui.Texts[chest.IsSeasonPassCoinsChestRewardCollected ? "Pass/Collected" : "Pass/BankInfo"]);
    }
}
