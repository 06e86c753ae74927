/*
 * Shows one chain of offers at a time, and guards it while a claim is being animated. The
 * constructor builds the header, the tabs and the first panel; opening the page marks the turn as
 * seen and starts the check that closes the page when the turn is over. A pressed tab leads to
 * SetCurrentPanel, which replaces the panel object. The panel's IsAnimationPlaying holds back both
 * a change of tab and closing, so that the cards finish moving first.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The page of the endless treasure: a horn of plenty, the remaining time, and a tab for each chain.</summary>
public sealed class Vexo_InfinityTreasureController : FullPage
{
    /// <summary>
    /// Indexed by the number of the SidePanels value, so the order must match the enum, with a
    /// picture for each value.
    /// </summary>
    private static readonly string[] TabPictures = ["shop/SideTreasure", "shop/CoinPack1", "rewards/MagicBowl"];

    public PanelDatas<Vexo_InfinityTreasurePanelController> GetCurrentPanelData { get; private set; }

    public Tabs Tabs { get; }

    private bool IsAnimationPlaying => GetCurrentPanelData.Controller.IsAnimationPlaying;

    private readonly EndlessTreasure treasure;
    private readonly Node headerAnimtor;

    public Vexo_InfinityTreasureController(Ui ui, EndlessTreasure treasure) : base(ui, "")
    {
        this.treasure = treasure;
        Name = "EndlessTreasure";
        // This page has a background and a header of its own.
        Page.IsVisible = false;
        Body.Add(new Sprite(ui.Art["shop/TreasureBackdrop"]) { Pivot = TopLeft });
        headerAnimtor = Body.Add(new Sprite(ui.Art["shop/TreasureHeader"]) { Pivot = new(0.5f, 0.95f), Place = new(540, 494) });
        headerAnimtor.Add(new Ribbon(ui, Texts["Treasure/Title"], Theme.Gold) { MaxWidth = 800 }.At(0.5f, 0.96f));
        Body.Add(new CountdownChip(ui, () => treasure.Periods.EndsAt, ChipLook.Dark)).Place = new(550, 606);
        var names = Enum.GetValues<SidePanels>()
            .Select(panel => Words.Join(Words.Icon(ui.Art[TabPictures[(int)panel]]), " ", Texts[$"Treasure/{panel}"]));
        Tabs = Body.Add(new Tabs(Stage, 960, [.. names]) { Pivot = new(0.5f, 1), Place = new(540, Stage.Height) });
        Tabs.Opened += number => SetCurrentPanel((SidePanels)number);
        GetCurrentPanelData = Make(SidePanels.MainPanel);
    }

    public void SetCurrentPanel(SidePanels panel)
    {
        if (!GetCurrentPanelData.Is(panel) && !IsAnimationPlaying)
        {
            // The new panel reads the chain's position from the treasure, so nothing has to be
            // carried over from the removed one.
            GetCurrentPanelData.Controller.Remove();
            GetCurrentPanelData = Make(panel);
            ShowMenu();
        }
        // The tabs have already marked the pressed one. If the page hasn't changed, the mark goes back.
        Tabs.Chosen = (int)GetCurrentPanelData.Panel;
    }

    protected override void Opened()
    {
        treasure.Periods.EventOpenOnce();
        Ui.Follow(this, () =>
        {
            Cross.IsSolid = !IsAnimationPlaying;
            // When the turn ends, the page closes itself, but not in the middle of a claim or
            // while another panel lies on top.
            if (IsOpen && !IsAnimationPlaying && !treasure.Periods.IsOpen && Ui.Panels[^1] == this) Close();
        });
    }

    protected override void OnTryClose()
    {
        if (!IsAnimationPlaying) base.OnTryClose();
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        ShowMenu();
    }

    /// <summary>
    /// Runs for the first panel when the page appears, and for a later one as soon as its tab is
    /// chosen.
    /// </summary>
    private void ShowMenu()
    {
        headerAnimtor.Scale = 0.85f;
        headerAnimtor.Grow(1, 0.4, AutoEase.BackOut);
        GetCurrentPanelData.Controller.TreasureOfferCardHandlers.PopIn();
    }

    private PanelDatas<Vexo_InfinityTreasurePanelController> Make(SidePanels panel) =>
        new(panel, Body.Add(new Vexo_InfinityTreasurePanelController(Ui, treasure, panel)));
}
