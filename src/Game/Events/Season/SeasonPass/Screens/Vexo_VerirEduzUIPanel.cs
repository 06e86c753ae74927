using System.Numerics;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>The page of the pass: the keys and the time at the top, and below them the two tracks down to the Bonus Bank.</summary>
public sealed class Vexo_VerirEduzUIPanel : FullPage
{
    private const float ListTop = 762;
    private const float FootHeight = 200;

    /// <summary>The data that the page shows now.</summary>
    public Vexo_VerirEduzPanelUIData seasonPassPanelUIData { get; private set; }

    public Vexo_VerirEduzUIPanelAnimation seasonPassUIPanelAnimation { get; }

    public KeyBar Header { get; }

    /// <summary>The list of rows. Its items are the numbers of the steps, and one more for the bank.</summary>
    public Vexo_VerticleRecyclableScrollView<Column, int> rewardsScrollView { get; }

    public Button ActivateButton { get; }

    public Button HelpButton { get; }

    public Button seasonPassLeaderButton { get; }

    /// <summary>The bank, or null while it is out of sight.</summary>
    public Vexo_VerirEduzCoinChestUI? seasonPassCoinChestUI => Shown<Vexo_VerirEduzCoinChestUI>().FirstOrDefault();

    private Vexo_VerirEduzController Pass => screens.Pass;

    private readonly SeasonPassScreens screens;
    private readonly Node foot;
    private readonly Button upButton;

    /// <summary>Whether the foot offers the pass. If not, it only says that new levels are coming.</summary>
    private bool isOffered;

    /// <summary>The first step with a reward that can be claimed now.</summary>
    private int? dueStep;

    private string passId;

    public Vexo_VerirEduzUIPanel(SeasonPassScreens screens) : base(screens.Ui, "")
    {
        this.screens = screens;
        Name = "SeasonPass";
        // This page has a header of its own.
        Page.IsVisible = false;
        seasonPassPanelUIData = Vexo_VerirEduzPanelUIData.Live(Pass);
        passId = Pass.SeasonPassID;
        seasonPassUIPanelAnimation = new(Ui, this, Pass);
        Body.Add(new Sprite(Ui.Art["season/BackdropSeasonPass"]) { Pivot = TopLeft });
        rewardsScrollView = Body.Add(new Vexo_VerticleRecyclableScrollView<Column, int>(
            Stage.Width, Stage.Height - ListTop, gap: 0, make: () => new(0), SetCell)
        {
            Pivot = TopLeft,
            Y = ListTop,
            Padding = new(0, Vexo_VerirEduzRewardCellUI.Overhang, 0, 0),
        });

        Body.Add(new Sprite(Ui.Art["season/BandPurple"]) { Pivot = TopLeft, Y = 560 });
        Body.Add(new Sprite(Ui.Art["season/HeaderSeasonPass"]) { Pivot = TopLeft });
        Body.Add(new Ribbon(Ui, screens.Name) { Place = new(540, 535), MinSize = new(610, 0) });
        Header = Body.Add(new KeyBar(Ui, 712) { Place = new(396, 668) });
        var seasonPassTimerText = Body.Add(new CountdownChip(Ui, () => Pass.EndsAt, ChipLook.Dark));
        seasonPassTimerText.Place = new(920, 668);
        if (Ui.Game.Options.IsTester) Body.Add(new EventDateParser(Ui, Pass.Timer).OnCard()).Place = new(540, 90);
        AddTrackName("Pass/Free", "season/TicketFree", Tint.Blue, 255);
        AddTrackName("Pass/Gold", screens.CurrentPassData.icon, Tint.Gold, 825);

        // The list opens at the current step, so this button leads to rewards that were left behind.
        upButton = Body.Add(Ui.RoundButton("Rewards above", "ui/Down", () => ScrollTo(dueStep ?? 0, 0.4), size: 84));
        upButton.Place = new(Stage.Width / 2, ListTop + 14);
        upButton.Content.Children[0].Turn = 180;
        upButton.Content.Add(new Badge(Ui, size: 44) { Place = new(34, -30), HasExclamationMark = true });
        rewardsScrollView.Scrolled += UpdateUpButton;

        ActivateButton = Ui.Button(Texts["Pass/Activate"], screens.OnSeasonPassPurchaseButtonClick, Tint.Green, 420);
        foot = AddFoot();
        HelpButton = AddHelp(OnSeasonPassHelpButtonClick);
        seasonPassLeaderButton = Body.Add(Ui.RoundButton("Leaderboard", "ui/Trophy", screens.OnButtonClick_LeaderBoard));
        seasonPassLeaderButton.Place = Cross.Place + new Vector2(0, 130);
        seasonPassLeaderButton.IsVisible = screens.Community is not null;

        SetPassData();
        Pass.onSeasonPassRewardClaimed.Listen(RefreshUI, Life);
        Pass.onSeasonPassStateChanged.Listen(OnPassChanged, Life);
    }

    /// <summary>The rows that are in sight.</summary>
    public IEnumerable<Vexo_VerirEduzRewardCellUI> GetCells() => Shown<Vexo_VerirEduzRewardCellUI>();

    public Vexo_VerirEduzRewardCellUI? RowOf(int step) => GetCells().FirstOrDefault(row => row.Step == step);

    /// <summary>Draws the whole page anew, which ends all motions in the rows.</summary>
    /// <param name="shown">Null for the data that is stored now.</param>
    public void SetUI(Vexo_VerirEduzPanelUIData? shown = null)
    {
        SetSeasonPassPanelData(shown);
        Header.RefreshUI(seasonPassPanelUIData);
        rewardsScrollView.Items = [.. Enumerable.Range(0, screens.CurrentPassData.LastStep + 2)];
        UpdateUpButton();
    }

    /// <summary>Sets the data for rows that come into sight. Rows that are in sight already don't change.</summary>
    public void SetSeasonPassPanelData(Vexo_VerirEduzPanelUIData? shown = null)
    {
        seasonPassPanelUIData = shown ?? Vexo_VerirEduzPanelUIData.Live(Pass);
        foot.IsVisible = isOffered ? Pass.IsForSale : Pass.IsWaitingForLevels;
        dueStep = Enumerable.Range(0, screens.CurrentPassData.LastStep + 1).Where(HasClaimableReward).Cast<int?>().FirstOrDefault();
        rewardsScrollView.Height = Stage.Height - ListTop - (foot.IsVisible ? FootHeight : 0);
    }

    /// <summary>Scrolls until the next step to reach is the second row.</summary>
    public void SnapToCurrentOpenLevel(double animationTime = 0)
    {
        var lastReachedStep = seasonPassPanelUIData.State.currentSeasonPassRewardIndex;
        if (animationTime > 0) ScrollTo(lastReachedStep, animationTime);
        else rewardsScrollView.JumpTo(lastReachedStep, alignment: 0);
    }

    public void SnapToZero() => rewardsScrollView.JumpTo(0, alignment: 0);

    protected override void Opened()
    {
        Pass.HasUnshownStep = false;

        // A pass may have ended since the player came home.
        screens.ShowEndedPass();
    }

    private bool HasClaimableReward(int step) =>
        Pass.CanClaimReward(step, SeasonPassState.NORMAL) || Pass.CanClaimReward(step, SeasonPassState.PURCHASED);

    private void ScrollTo(int step, double seconds) =>
        rewardsScrollView.ScrollTo(rewardsScrollView.TopOf(step) - rewardsScrollView.Padding.Top, seconds);

    private IEnumerable<T> Shown<T>() => rewardsScrollView.Shown.SelectMany(shown => shown.Row.Children.OfType<T>());

    private void SetPassData()
    {
        SetUI();
        SnapToCurrentOpenLevel();
    }

    private void SetCell(Column holder, int step) => holder.Refill(step > screens.CurrentPassData.LastStep
        ? new Vexo_VerirEduzCoinChestUI(screens, seasonPassPanelUIData.Chest)
        : new Vexo_VerirEduzRewardCellUI(screens, step, seasonPassPanelUIData));

    private void RefreshUI()
    {
        SetSeasonPassPanelData();
        Header.RefreshUI(seasonPassPanelUIData);
        foreach (var row in GetCells()) row.RefreshUI(seasonPassPanelUIData);
        seasonPassCoinChestUI?.RefreshUI(seasonPassPanelUIData.Chest);
        UpdateUpButton();
    }

    private void UpdateUpButton()
    {
        // A row still counts as in sight while no more than the overhang is cut off.
        var topInSight = rewardsScrollView.Offset - Vexo_VerirEduzRewardCellUI.Overhang;
        upButton.IsVisible = dueStep is { } step && rewardsScrollView.TopOf(step) < topInSight;
    }

    private void OnPassChanged()
    {
        if (!IsOpen) return;
        seasonPassUIPanelAnimation.Skip();
        SetPassData();
        if (passId == Pass.SeasonPassID) return;
        passId = Pass.SeasonPassID;
        if (!Pass.IsSeasonPassActive) Close();
        screens.ShowEndedPass();
    }

    private void OnSeasonPassHelpButtonClick()
    {
        Stage.Sound("xmassPassHelpButton");
        Ui.Open(new Vexo_VerirEduzHelpUIPanel(Ui, screens.CurrentPassData.icon, screens.Name));
    }

    private void AddTrackName(string name, string ticket, Tint tint, float x)
    {
        var words = new Heading(Stage.Lettering, Texts[name], TypeSize.Body, tint.Rim) { Wraps = false };
        var plate = Body.Add(new Row(0, words) { Ground = Ui.Art[tint.Button], Height = 88, Padding = new(104, 0, Gap.Large, Gap.Tiny) });
        // The plate is wide enough to hide the tick of the row that has just scrolled away.
        plate.MinSize = new(356, 0);
        plate.Place = new(x + 16, ListTop + 10);
        plate.Add(Ui.Ticket(ticket, 130)).At(0, 0.48f, 26);
    }

    private Node AddFoot()
    {
        var strip = Body.Add(new Node { Size = new(Stage.Width, FootHeight), Pivot = TopLeft, Y = Stage.Height - FootHeight });
        strip.Add(new Sprite(Ui.Art["season/BandPurple"]) { Stretch = new(1, -1) }).At(0.5f, 0.5f, 0, -Gap.Tiny);
        var ticketParent = new Node { Size = new(240, 170) };
        ticketParent.Add(Ui.Rays(330, 0.4f));
        ticketParent.Add(Ui.Ticket(screens.CurrentPassData.icon, 240)).At(0.5f, 0.5f);
        isOffered = Pass.IsForSale;
        var text = Texts[Pass.IsWaitingForLevels ? "LastLevel/Text" : "Pass/Unlock"];
        var words = Ui.Heading(text, isOffered ? TypeSize.Small + 2 : TypeSize.Body, Theme.Purple);
        words.FillsWidth = true;
        words.Align = Align.Left;
        var row = new Row(Gap.Medium, ticketParent, words, isOffered ? ActivateButton : null) { Width = Stage.Width - 2 * Gap.Large };
        strip.Add(row).At(0.5f, 0.54f);
        return strip;
    }
}
