/*
 * Ties a booster slot to the level's selection state. Each SelectionChanged event runs Show, which
 * redraws the face, stock and hint from the boosters object, so a press only changes the selection
 * there.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One booster for the board: pressed, it lies in the player's hand; pressed again, it is put back.</summary>
public sealed class BoosterButton : BoosterSlot
{
    private readonly InLevelBoosters boosters;
    private NodeMotion? hint;

    public BoosterButton(Stage stage, InLevelBoosters boosters, Match3BoosterType type)
        : base(stage, type, new(220, 224), !boosters.IsUnlocked(type), boosters.Disabled.Contains(type))
    {
        this.boosters = boosters;
        boosters.SelectionChanged += Show;
        Life.AtEnd(() => boosters.SelectionChanged -= Show);
        Show();
    }

    /// <summary>Brings the button to what the player has now.</summary>
    public void Show()
    {
        Face = Stage.Gallery[boosters.Selected == BoosterType ? "ui/SlotChosen" : "ui/Slot"];
        ShowAmount(boosters.Count(BoosterType));
        // The ??= keeps a running loop, so repeated calls don't start a second one.
        if (boosters.Hinted.Contains(BoosterType)) hint ??= Content.Begin().Grow(1.1f, 0.3, AutoEase.SineInOut).Then().Shrink(1, 0.3, AutoEase.SineInOut).Loop();
        else EndHint();
    }

    protected override bool Choose()
    {
        // True stops the base class from raising Missed; only a failed Select can return false
        // here.
        if (!boosters.CanChoose(BoosterType)) return true;
        if (boosters.Selected != BoosterType) return boosters.Select(BoosterType);
        boosters.Deselect();
        return true;
    }

    private void EndHint()
    {
        hint?.Stop();
        // The loop may stop mid-growth, for example at 1.05, so the scale is reset.
        if (hint is not null) Content.Scale = 1;
        hint = null;
    }
}
