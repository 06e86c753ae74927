/*
 * Draws debug marks or a propeller score for one square. The constructor creates every sprite and
 * the label once, and Show then only switches their visibility and updates the score, so it can be
 * called again and again for the same square. The two displays exclude each other.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>Shows the state of one square, or its score for a propeller.</summary>
internal sealed class MyBoardItemSquareDebugView : Node
{
    /// <summary>
    /// Each mark has a fixed place, so a tester can tell the states apart by position, and several
    /// can show at once.
    /// </summary>
    private readonly Sprite lockItemImage, containerItemImage, dropItemImage, stabilityItemImage, mergeLockItemImage;
    private readonly Label PropellerTargetScoreText;

    public MyBoardItemSquareDebugView(Bench bench)
    {
        Size = new(100);
        lockItemImage = Mark("Locked", 20, 20);
        stabilityItemImage = Mark("Moving", 80, 20);
        containerItemImage = Mark("Container", 20, 80);
        dropItemImage = Mark("Drop", 54, 80);
        mergeLockItemImage = Mark("MergeLocked", 50, 20);
        PropellerTargetScoreText = Add(new Label(bench.Ui.Stage.Lettering, "", 36)
        {
            Place = Size / 2,
            SingleLineWidth = 86,
            Outline = BenchInk.Ground,
            OutlineWidth = 6,
        });

        Sprite Mark(string name, float x, float y) => Add(new Sprite(bench.Art($"Mark{name}")) { Size = new(32), Place = new(x, y) });
    }

    /// <summary>
    /// With showsScore, all the marks are hidden, whatever the state of the square. Without it,
    /// each mark follows its own condition.
    /// </summary>
    public void Show(MyCandyLevelMaster play, MyBoardItemSquareModel itemSquareModel, bool showsScore)
    {
        lockItemImage.IsVisible = !showsScore && itemSquareModel.IsLocked;
        containerItemImage.IsVisible = !showsScore && !itemSquareModel.IsEmpty;
        dropItemImage.IsVisible = !showsScore && itemSquareModel.HasDropItem;
        // Unlike its neighbours, this mark shows that something is missing: it appears while the
        // square is not stable.
        stabilityItemImage.IsVisible = !showsScore && !itemSquareModel.IsStable;
        mergeLockItemImage.IsVisible = !showsScore && play.PowerUps.HasMergeLock(itemSquareModel.Pos);
        PropellerTargetScoreText.IsVisible = showsScore;
        // The label is hidden now, so no score is worked out and its old text may stay.
        if (!showsScore) return;
        // The score for a propeller that brings no carpet along.
        var score = $"{play.PowerUps.PropellerConsumer.Targets.GetTargetScoreForSquare(itemSquareModel, hasBackCarpet: false)}";
        // The label is left alone when the score is the same as before.
        if (PropellerTargetScoreText.Text != score) PropellerTargetScoreText.Text = score;
    }
}
