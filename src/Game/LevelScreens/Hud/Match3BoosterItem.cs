/*
 * Draws one booster slot and turns its presses into selection changes on the InLevelBoosters of
 * the level. Choose changes only that shared selection. The face, amount and hint are read back
 * from it in UpdateView, which runs at construction and on each SelectionChanged.
 */
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A booster to use on the board. A press selects it, and another press deselects it.</summary>
public sealed class Match3BoosterItem : BoosterSlot
{
    protected override int Stock => boosters.Count(BoosterType);

    private readonly Level level;
    private readonly InLevelBoosters boosters;
    private NodeMotion? hint;

    public Match3BoosterItem(Ui ui, MyCandyLevelMaster play, Match3BoosterType type)
        : base(ui, type, new(220, 224), !play.Boosters.InLevel.IsUnlocked(type), play.Boosters.InLevel.Disabled.Contains(type))
    {
        level = play.Level;
        boosters = play.Boosters.InLevel;
        boosters.SelectionChanged += ResetView;
        Life.AtEnd(() => boosters.SelectionChanged -= ResetView);
        ResetView();
    }

    public void ResetView() => UpdateView();

    protected override void UpdateView()
    {
        Face = Ui.Art[boosters.Selected == BoosterType ? "ui/SlotChosen" : "ui/Slot"];
        ShowAmount();
        if (boosters.Hinted.Contains(BoosterType)) ShowHint();
        else HideHint();
    }

    protected override bool Choose()
    {
        // Returning false would mean that the player has none left.
        if (!boosters.CanChoose(BoosterType) || level.IsOver) return true;
        if (boosters.Selected == BoosterType)
        {
            boosters.Deselect();
            return true;
        }
        // Checked after the deselect branch, so a selected booster can still be put back while the
        // board is locked, but no new one can be picked.
        if (level.IsUserInterActionLocked) return true;
        return boosters.Select(BoosterType);
    }

    /// <summary>
    /// UpdateView may run many times while the hint lasts. A motion that already runs is kept, so
    /// the breathing does not restart or pile up.
    /// </summary>
    private void ShowHint() => hint ??= Content.Begin().Breathe(1.1f, 0.3);

    private void HideHint()
    {
        hint?.Stop();
        // The motion can stop in mid-breath, at a scale between 1 and 1.1.
        if (hint is not null) Content.Scale = 1;
        hint = null;
    }
}
