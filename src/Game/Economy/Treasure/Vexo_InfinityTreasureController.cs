using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The window of the endless treasure: a horn of plenty, the time that is left, and a tab for each chain.</summary>
public sealed class Vexo_InfinityTreasureController : FullPage
{
    private static readonly string[] TabPictures = ["shop/SideTreasure", "shop/CoinPack1", "rewards/MagicBowl"];

    public PanelDatas<Vexo_InfinityTreasurePanelController> Current { get; private set; }

    public Tabs Tabs { get; }

    private readonly EndlessTreasure treasure;
    private readonly Node header;

    public Vexo_InfinityTreasureController(Ui ui, EndlessTreasure treasure) : base(ui, "")
    {
        (this.treasure, Name, Page.IsVisible) = (treasure, "EndlessTreasure", false);
        Body.Add(new Sprite(ui.Art["shop/TreasureBackdrop"]) { Pivot = default });
        header = Body.Add(new Sprite(ui.Art["shop/TreasureHeader"]) { Pivot = new(0.5f, 0.95f), Place = new(540, 494) });
        header.Add(new Ribbon(ui, Texts["Treasure/Title"], Theme.Gold) { Widest = 800 }.At(0.5f, 0.96f));
        Body.Add(new CountdownChip(ui, treasure.EndsAt ?? default, ChipLook.Dark) { Place = new(550, 606) });
        var names = Enum.GetValues<SidePanels>()
            .Select(panel => Words.Join(Words.Icon(ui.Art[TabPictures[(int)panel]]), " ", Texts[$"Treasure/{panel}"]));
        Tabs = Body.Add(new Tabs(Stage, 960, [.. names]) { Pivot = new(0.5f, 1), Place = new(540, Stage.Height) });
        Tabs.Opened += number => SetCurrentPanel((SidePanels)number);
        Current = Make(SidePanels.MainPanel);
    }

    public void SetCurrentPanel(SidePanels panel)
    {
        if (!Current.Is(panel) && !Current.Controller.IsAnimationPlaying)
        {
            Current.Controller.Remove();
            Current = Make(panel);
            ShowMenu();
        }
        Tabs.Chosen = (int)Current.Panel;
    }

    protected override void Opened()
    {
        treasure.EventOpenOnce();
        Ui.Follow(this, () =>
        {
            var isBusy = Current.Controller.IsAnimationPlaying;
            Cross.IsSolid = !isBusy;
            if (IsOpen && !isBusy && !treasure.IsOpen && Ui.Panels[^1] == this) Close();
        });
    }

    protected override void Back()
    {
        if (!Current.Controller.IsAnimationPlaying) base.Back();
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        ShowMenu();
    }

    private void ShowMenu()
    {
        header.Scale = 0.85f;
        header.Grow(1, 0.4, AutoEase.BackOut);
        Current.Controller.Cards.PopIn();
    }

    private PanelDatas<Vexo_InfinityTreasurePanelController> Make(SidePanels panel) =>
        new(panel, Body.Add(new Vexo_InfinityTreasurePanelController(Ui, treasure, panel)));
}
