using Dornapel.Game.Levels;
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The size of the board. What is typed counts with Enter, or with the button.</summary>
public sealed class GridEditView : EditorPanel
{
    private int width, height;

    public GridEditView(LevelEditorManager editor) : base(editor)
    {
        (width, height) = (Level.boardWidth, Level.boardHeight);
        var (least, most) = (LevelCheck.SmallestBoard, LevelCheck.LargestBoard);
        var widthInputField = Bench.Clamping(Text("Width"), () => width, figure => width = figure, least, most, 54);
        var heightInputField = Bench.Clamping(Text("Height"), () => height, figure => height = figure, least, most, 54);
        widthInputField.Confirmed += OnSetWidthAndHeightOfGrid;
        heightInputField.Confirmed += OnSetWidthAndHeightOfGrid;
        Put(Bench.Line(Bench.Caption(Text("Size")), widthInputField, Bench.Caption("×"), heightInputField,
            Bench.Filling(Bench.Button(Text("Resize"), "Resize", OnSetWidthAndHeightOfGrid))));
    }

    private void OnSetWidthAndHeightOfGrid() => Manager.Edit(board => board.OnLevelChange_WidthAndHeight(width, height));
}
