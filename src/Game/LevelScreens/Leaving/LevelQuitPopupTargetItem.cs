/*
 * Builds one goal's cell for the leave question: the goal's picture with a tick or cross on it,
 * above a count such as 7/20. It reads the goal once, in the constructor, so a later change in the
 * goal does not show.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The progress of one goal: green with a tick if it is met, red with a cross if not.</summary>
internal sealed class LevelQuitPopupTargetItem : Column
{
    public const float Side = 124;

    private static readonly Colour RedColor = Colour.Of("#d8283c");
    private static readonly Colour GreenColor = Colour.Of("#2f8f14");

    public LevelQuitPopupTargetItem(Ui ui, string picture, Match3TargetItemBaseModel goal) : base(Gap.None)
    {
        var targetView = ui.Picture(picture, Side);
        // Going past the amount also counts as met: 12 of 10 gives a tick and a green 12/10.
        var isComplete = goal.Current >= goal.Amount;
        targetView.Add(isComplete ? ui.Picture("ui/Checkmark", 70) : ui.Picture("ui/ButtonClose", 52)).Anchor = new(0.88f, 0.8f);
        var currentText = Words.Plain($"{goal.Current}").In(isComplete ? GreenColor : RedColor);
        var targetText = $"/{goal.Amount}";
        var count = ui.Text(Words.Join(currentText, targetText));
        count.Wraps = false;
        Put(targetView, count);
        MinSize = new(150, 0);
    }
}
