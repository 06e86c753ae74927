/*
 * Shows one cell per booster and writes the crossed-out ones to the level's disabledBoosterTypes.
 * A click changes that list through Change, and the callback given to Bench.Follow reads it back
 * to set the look of the cell, so the cell keeps no state of its own.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>A switch for each booster. Boosters that are crossed out can't be used in the level.</summary>
public sealed class Match3DisabledBoosterArea : EditorPanel
{
    /// <summary>The booster of each switch. Levels list their disabled boosters in the same order.</summary>
    private static readonly Match3BoosterType[] Toggles = [.. Match3BoosterItemSelection.StartBoosters, .. InLevelBoosters.All];

    public Match3DisabledBoosterArea(LevelEditorManager editor) : base(editor) =>
        Put(new Row(4, Toggles.Select(Match3DisabledBoosterToggle)));

    private Node Match3DisabledBoosterToggle(Match3BoosterType type)
    {
        var picture = Bench.Picture($"rewards/{type}", 42);
        // The inner image is faded by itself, so that the line added to the picture next keeps its
        // full colour.
        var sprite = picture.Children[0];
        var strikethrough = picture.Add(new Row(Gap.None) { Fill = BenchInk.Fault, Size = new(50, 4), Anchor = new(0.5f), Turn = 45 });
        var title = Manager.App.Ui.Texts[Globalvariables.boosterClaimPopupTitleTextKey + type];
        var cell = Bench.Cell(picture, title, new(51), () => Change(level =>
        {
            // Remove returns true if the booster was disabled, and then it is already enabled
            // again.
            var wasDisabled = level.disabledBoosterTypes.Remove(type);
            if (!wasDisabled) level.disabledBoosterTypes.Add(type);
            // Intersect keeps the order of Toggles, however the boosters were clicked, and leaves
            // out duplicates and types that have no switch.
            level.disabledBoosterTypes = [.. Toggles.Intersect(level.disabledBoosterTypes)];
        }));
        return Bench.Follow(cell, _ =>
        {
            var isDisabled = Level.disabledBoosterTypes.Contains(type);
            strikethrough.IsVisible = isDisabled;
            sprite.Opacity = isDisabled ? 0.25f : 1;
        });
    }
}
