/*
 * Shows today's challenge and keeps up with it while open. Values reach the screen through
 * RefreshView, either directly or through OnSetUI, which also changes what depends on the weekday.
 * The manager's signal triggers a refresh, a switch to the next day's challenge, or closing. If
 * the panel opens for a challenge just completed, it starts from the earlier progress, and Opened
 * runs an animation that ends with the claim button. Until that ends, isAnimatingClaim holds back
 * the signal's updates.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The panel of today's challenge, with its dish, task and progress, and a button to play or claim.</summary>
public sealed class Vexo_WeeklyMenuUIPanel : Dialog
{
    /// <summary>The progress that a tester adds or takes away with one press.</summary>
    public const int cheatValue = 5;

    public TextButton playButton { get; }

    /// <summary>The disabled button that replaces the play button once the time is up.</summary>
    public TextButton continueButton { get; }

    public TextButton claimButton { get; }

    public ProgressBar progressFillImage { get; }

    public Label mainPanelInformationText { get; }

    private readonly GameApp app;
    private readonly Vexo_WeeklyMenuManager menu;
    private readonly WeeklyMenuStall stall;
    private readonly Row countedPicture = new(Gap.None) { Floats = true, Anchor = new(0.13f, 0.5f) };
    private readonly Row prize = new(Gap.None) { Floats = true, Anchor = new(0.855f, 0.5f) };
    /// <summary>
    /// Replaced when another day begins while the panel is open, so callbacks must read this field
    /// and not the constructor's parameter.
    /// </summary>
    private Vexo_BaseWeeklyMenu challenge;

    /// <summary>The values that the panel shows now.</summary>
    private Vexo_WeeklyMenuUISetData tempStoreData = null!;

    /// <summary>
    /// True from the constructor to the end of the claim animation. Meanwhile changes of state are
    /// ignored, and an unmet challenge counts as running.
    /// </summary>
    private bool isAnimatingClaim;

    /// <param name="added">If the last level has completed the challenge, the progress that it added. The panel animates it first.</param>
    public Vexo_WeeklyMenuUIPanel(GameApp app, Vexo_WeeklyMenuManager menu, Vexo_BaseWeeklyMenu challenge, int added = 0)
        : base(app.Ui, app.Ui.Texts[challenge.weeklyEventData.EventName], Theme.Red, width: 940)
    {
        this.app = app;
        this.menu = menu;
        this.challenge = challenge;
        Name = "WeeklyMenu";
        isAnimatingClaim = added > 0;

        stall = SetFigure(new WeeklyMenuStall(Ui), hiddenHeight: 30);
        Cross!.Place = new(-10, -stall.Height + 60);
        Ribbon!.Y = 14;
        Content.Padding = Content.Padding with { Top = 100, Bottom = 84 };

        progressFillImage = new(Stage, 520, ProgressFill.Green);
        var strip = Ui.Inset(progressFillImage, countedPicture, prize);
        strip.Height = 236;
        strip.Padding = new(0, 0, 40, 0);

        playButton = Ui.MainButton(Texts["Button/Play"], StartOnPlayArea);
        continueButton = Ui.MainButton(Texts["Time/Finished"], Close);
        claimButton = Ui.MainButton(Texts["Claim"], OnButtonClick_Claim);
        var buttons = new Node { Size = playButton.Size };
        foreach (var button in (TextButton[])[playButton, continueButton, claimButton]) buttons.Add(button).Anchor = new(0.5f);

        mainPanelInformationText = Ui.Text("", TypeSize.Body + 2);
        var task = new Column(Gap.None, mainPanelInformationText) { Width = 760, MinSize = new(0, 173) };
        // The countdown reads the field, so it follows the panel to the next day's challenge.
        Content.Put(new CountdownChip(Ui, () => this.challenge.ProgressEnd, ChipLook.Dark), task, strip, buttons);

        if (Ui.Game.Options.IsTester) Below.Put(TestObjectParent());
        // Needs the buttons, the bar and isAnimatingClaim to be set. With 32 of 30 and 11 added,
        // it shows 21/30.
        OnSetUI(challenge.UISetData.Before(added));
        // Must follow OnSetUI, whose refresh shows the cross for values that can't be claimed yet,
        // such as 21/30.
        Cross.IsVisible = !isAnimatingClaim;
        menu.onWeeklyEventStateChanged.Listen(OnWeeklyEventStateChanged, Life);
    }

    /// <summary>Fills the bar, congratulates the player, and replaces the play button with the claim button.</summary>
    public void OnPlayClaimEnableAnimation()
    {
        var block = Ui.Block("the weekly challenge turns to its claim", Life);
        var from = progressFillImage.Value;
        var data = challenge.UISetData;
        // Counts from the values shown so far, so it has to start before RefreshView replaces them
        // in Swap.
        TextCounterAnimation(duration: 1);
        Stage.Sound("event_collection_progressBarLoop");
        progressFillImage.Begin().Change(1, t => progressFillImage.Value = float.Lerp(from, 1, (float)t), AutoEase.SineIn)
            .Then(Congratulate);

        void Congratulate() => mainPanelInformationText.FadeOut(0.5).Then(() =>
        {
            mainPanelInformationText.Words = Texts["WeeklyMenu/Claim"];
            mainPanelInformationText.Scale = 0;
            mainPanelInformationText.FadeIn(0.5).Grow(1.1f, 0.5).Then().Shrink(1, 0.2).Then(Swap);
        });

        void Swap() => playButton.Shrink(0, 0.5, AutoEase.BackIn).Then(() =>
        {
            // The play button has shrunk to nothing, so the exchange isn't seen. Its scale is then
            // restored, because the same button may be needed for the next day.
            RefreshView(data);
            playButton.Scale = 1;
            claimButton.Scale = 0;
            claimButton.Grow(1.3f, 0.5).Then().Shrink(0.9f, 0.1).Then(Sprinkle).Grow(1, 0.1).Then(() =>
            {
                // The flag has to fall before the call below, which would otherwise return at
                // once. That call catches up on changes ignored during the animation, such as a
                // new day.
                isAnimatingClaim = false;
                block.Release();
                OnWeeklyEventStateChanged();
            });
        });

        void Sprinkle()
        {
            var place = claimButton.ToSurface(claimButton.Size / 2);
            Stage.Sound("UiGoalComplete");
            var burst = RewardBursts.Sprinkles with { Count = 40, Life = new(1, 1.6f), Speed = new(400, 1500), Gravity = 500 };
            Add(new Particles(Ui.Art, Ui.Game.DiceFor("weekly menu sprinkles"))).Play(burst, place.X, place.Y);
        }
    }

    protected override void Opened()
    {
        challenge.IsNewEventStarted = false;
        // The panel itself shows this progress, so the button no longer has to animate it.
        challenge.ClearLastAddedProgressData();
        if (!isAnimatingClaim) return;
        var block = Ui.Block("the weekly challenge is met", Life);
        Clock.After(1, () =>
        {
            // The animation takes its own block before this one is released, which leaves no gap
            // between them.
            OnPlayClaimEnableAnimation();
            block.Release();
        }, Life);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        stall.Serve(challenge.weeklyEventData.Dish, 0.35);
    }

    /// <summary>
    /// Ignores attempts to leave while the cross is hidden, from the claim animation until the
    /// claim. Code that calls Close directly isn't held back.
    /// </summary>
    protected override void OnTryClose()
    {
        if (Cross!.IsVisible) base.OnTryClose();
    }

    private void TextCounterAnimation(double duration)
    {
        var start = tempStoreData.progress;
        var data = challenge.UISetData;
        Begin().Change(duration, ShowCount, AutoEase.Linear);

        void ShowCount(double t)
        {
            // Rounds down on the way: from 21 to 32, halfway is 26.5 and shows 26. At the end it
            // shows exactly 32.
            var count = (int)(start + (data.progress - start) * t);
            progressFillImage.Text = $"{count}/{data.target}";
        }
    }

    private void OnSetUI(Vexo_WeeklyMenuUISetData data)
    {
        var info = challenge.weeklyEventData;
        Ribbon!.Title = Texts[info.EventName];
        countedPicture.Refill(Ui.Picture(info.TargetDisplayImage, 150));
        prize.Refill(Ui.Prize(data.RewardData, 190));
        RefreshView(data);
    }

    /// <summary>
    /// Progress, target and claim come from the argument, which may be older than the stored state,
    /// but whether time is left comes from the challenge.
    /// </summary>
    private void RefreshView(Vexo_WeeklyMenuUISetData data)
    {
        tempStoreData = data;
        var isMet = data.progress >= data.target;
        // The claim animation begins with the play button, even if the time is up by then.
        var isRunning = challenge.CanCollectProgress() || isAnimatingClaim;
        progressFillImage.Value = data.Fill;
        progressFillImage.Text = $"{data.progress}/{data.target}";
        // The three conditions exclude each other and cover all cases, so exactly one button is
        // visible. After the claim, it is the disabled claim button.
        playButton.IsVisible = !isMet && isRunning;
        continueButton.IsVisible = !isMet && !isRunning;
        claimButton.IsVisible = isMet;
        continueButton.IsEnabled = false;
        claimButton.IsEnabled = !data.isRewardClaimed;
        claimButton.Words = Texts[data.isRewardClaimed ? "Claimed" : "Claim"];
        mainPanelInformationText.Words = isMet && data.isRewardClaimed ? Texts["You Made it! Congratulations!"]
            : isMet ? Texts["WeeklyMenu/Claim"]
            : isRunning ? Texts[challenge.weeklyEventData.WeeklyEventInformationText, data.target]
            : Texts["WeeklyMenu/TimeUp"];
        // If the cross was hidden for the animation, it returns only after the claim.
        if (!data.CanClaimReward) Cross!.IsVisible = true;
    }

    /// <summary>
    /// Signals are dropped during the claim animation and while the panel isn't open. Otherwise, no
    /// active challenge closes the panel, the same one refreshes its values, and a different one
    /// takes over.
    /// </summary>
    private void OnWeeklyEventStateChanged()
    {
        if (isAnimatingClaim || !IsOpen) return;
        if (menu.GetCurrentActiveEvent() is not { } today) Close();
        else if (today == challenge) RefreshView(today.UISetData);
        else
        {
            // Must be set before OnSetUI, which reads the title, pictures and time from this
            // field.
            challenge = today;
            today.IsNewEventStarted = false;
            OnSetUI(today.UISetData);
            stall.Serve(today.weeklyEventData.Dish, delay: 0);
        }
    }

    /// <summary>
    /// The rewards are collected before the chest animation starts, as its argument. The panel
    /// closes through the callback.
    /// </summary>
    private void OnButtonClick_Claim() => Ui.Rewards.PlayRewardChestAnimation(menu.CollectEventRewards(), Close, isVisibleWatchAd: true);

    private void StartOnPlayArea()
    {
        Close();
        Vexo_ShowPlayPopup.RaiseOnShowPlayPopUp(app);
    }

    /// <summary>The testers' buttons.</summary>
    private Row TestObjectParent() => new(
        Gap.Small,
        Ui.SmallButton($"+{cheatValue}", IncreaseScore, Tint.Blue),
        Ui.SmallButton($"-{cheatValue}", Decrease, Tint.Blue),
        Ui.SmallButton("Reset", ResetEventDay, Tint.Red));

    /// <summary>
    /// The testers' buttons don't refresh the panel. Storing the progress raises the manager's
    /// signal, which does.
    /// </summary>
    private void IncreaseScore() => menu.CheatSetBaseWeeklyData(cheatValue);

    /// <summary>
    /// Opening the panel cleared the last added progress, so a first press here removes all
    /// progress: 12 becomes 0, not 7. After a press of the plus button, it takes back just those 5.
    /// </summary>
    private void Decrease() => menu.CheatSetBaseWeeklyData(-cheatValue);

    /// <summary>
    /// Also removes the claimed mark, so the challenge can be completed and claimed again. The
    /// score is ignored in a reset.
    /// </summary>
    private void ResetEventDay() => menu.CheatSetBaseWeeklyData(cheatScore: 0, isReset: true);
}
