using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' layer over every scene: the ladybug and the key that open the tools, and in a level the debug panel.</summary>
public sealed class TestModuleForStaff : Node
{
    public const string ButtonName = "Tester";
    public const Key ToggleKey = Key.F1;

    /// <summary>The number of taps after which the next tap shows a hidden ladybug again.</summary>
    private const int NumberOfTapToOnCheatModule = 10;

    private readonly TesterTools tools;
    private readonly Node TestModuleObject;
    private int CurrentTap;

    public TestModuleForStaff(TesterTools tools)
    {
        this.tools = tools;
        this.CoverStage(tools.App.Ui);
        Clock = tools.App.Game.Clocks.Real;
        TestModuleObject = tools.Bench.Icon("Tester", 56);
        var icon = new Row(Gap.None, TestModuleObject) { Size = new(60) };
        var spot = Add(new Ladybug(tools, icon) { Name = ButtonName, Place = new(1048, 150) });
        spot.Pressed += OnTestModuleOnButtonClick;
        if (tools.Debug.Visit is { } visit)
        {
            Add(new SquareOverlay(tools, visit));
            Add(new DebugPanel(tools, visit));
        }
        ShowOrHideLadybug();
        tools.App.Ui.Input.KeyUnused += Struck;
        Life.AtEnd(() => tools.App.Ui.Input.KeyUnused -= Struck);
    }

    public void ShowOrHideLadybug() => TestModuleObject.IsVisible = tools.IsShown;

    private void OnTestModuleOnButtonClick()
    {
        if (tools.IsShown)
        {
            Open(CheatTab.Player);
            return;
        }
        CurrentTap++;
        if (CurrentTap > NumberOfTapToOnCheatModule) tools.App.Game.Vexo_GameDelegates.Raise_OnCheatModuleActive(isOn: true);
    }

    // While a panel is open, the key opens the tab with the capture, because a tester may want to capture that panel.
    private void Struck(KeyPress key)
    {
        if (key is { Key: ToggleKey, IsRepeat: false }) Open(tools.App.Ui.Panels.Count > 0 ? CheatTab.More : CheatTab.Home);
    }

    private void Open(CheatTab tab)
    {
        var isLevelInFront = tools.Debug.Visit is not null && tools.App.Ui.Panels.Count == 0;
        if (isLevelInFront) tools.Bench.Do(tools.Debug.ShowDebugUI);
        else tools.TogglePanel(tab);
    }

    private sealed class Ladybug(TesterTools tools, Row inside) : Tile(tools.Bench.Art("Button"), inside)
    {
        // Only the icon is visible, not the button around it.
        protected override void Paint(Painter painter)
        {
        }
    }
}
