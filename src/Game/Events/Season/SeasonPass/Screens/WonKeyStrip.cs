using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Season;

/// <summary>A strip on the won panel, in which the level's key fills the bar of the pass a little further.</summary>
public sealed class WonKeyStrip : Column
{
    public KeyBar Bar { get; }

    public WonKeyStrip(SeasonPassScreens screens, float width) : base(-Gap.Small)
    {
        var ui = screens.Ui;
        var live = Vexo_VerirEduzPanelUIData.Live(screens.Pass);
        Width = width;
        Ground = ui.Art["ui/PanelInset"];
        Padding = new(Gap.Medium, Gap.Tiny);
        Clock = ui.Stage.Clocks.Real;
        Bar = new(ui, width - 2 * Gap.Medium);
        Put(ui.Caption(ui.Texts["Pass/KeyWon", ("name", screens.Name)], TypeSize.Small), Bar);

        // If this key completes a step, the bar shows that step as full, not the next one as empty.
        var before = live.WithKeys(Math.Max(0, live.State.totalKeysCollected - 1));
        var keys = before.seasonPassProgress + 1;
        var target = before.nextSeasonPassProgressTarget;
        Bar.RefreshUI(before);
        Clock.After(0.8, () =>
        {
            ui.Stage.Sound("PassBarFill");
            Bar.seasonPassProgressFill.FillTo(keys / (float)Math.Max(1, target), 0.5).Then(() =>
            {
                Bar.ShowKeys(keys, target);
                var changed = keys == target ? Bar.seasonPassIndexTextParent : Bar.currentPassProgressText;
                changed.DoClickAnimation();
            });
        }, Life);
    }
}
