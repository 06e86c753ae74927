/*
 * Holds a typed width and height until they are confirmed, then resizes the board to both in a
 * single edit. The input fields write only to levelWidth and levelHeight; Enter in either field,
 * or the button, runs OnSetWidthAndHeightOfGrid.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The size of the board. It changes on Enter, or with the button.</summary>
public sealed class GridEditView : EditorPanel
{
    /// <summary>
    /// Copied from the level once, in the constructor, so they do not follow later changes to its
    /// size. A new size needs a new view.
    /// </summary>
    private int levelWidth, levelHeight;

    public GridEditView(LevelEditorManager editor) : base(editor)
    {
        levelWidth = Level.boardWidth;
        levelHeight = Level.boardHeight;
        var min = LevelCheck.MinBoardSize;
        var max = LevelCheck.MaxBoardSize;
        var widthInputField = Bench.Clamping(Text("Width"), () => levelWidth, width => levelWidth = width, min, max, width: 54);
        var heightInputField = Bench.Clamping(Text("Height"), () => levelHeight, height => levelHeight = height, min, max, width: 54);
        widthInputField.Confirmed += OnSetWidthAndHeightOfGrid;
        heightInputField.Confirmed += OnSetWidthAndHeightOfGrid;
        var levelWidthHeightButton = Bench.Button(Text("Resize"), "Resize", OnSetWidthAndHeightOfGrid);
        Put(Bench.Line(Bench.Caption(Text("Size")), widthInputField, Bench.Caption("×"), heightInputField,
            Bench.Filling(levelWidthHeightButton)));
    }

    private void OnSetWidthAndHeightOfGrid() => Manager.Edit(board => board.OnLevelChange_WidthAndHeight(levelWidth, levelHeight));
}
