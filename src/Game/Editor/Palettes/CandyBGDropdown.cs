/*
 * Lets the user pick the level's background by its index in the gallery's list, which is also the
 * value kept in bgId. The menu reads and writes that index, and the picture beside it is built
 * from the same value.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The menu of backgrounds for the level.</summary>
public sealed class CandyBGDropdown : EditorPanel
{
    public CandyBGDropdown(LevelEditorManager editor) : base(editor)
    {
        var backgrounds = new BoardViewSets(editor.App.Ui.Stage.Gallery).Backgrounds;
        // An index beyond the list shows its number instead of a name, and below it gets no
        // picture.
        var dropdown = Bench.Menu(Text("Background"), () => Enumerable.Range(0, backgrounds.Count),
            id => new(backgrounds.ElementAtOrDefault(id)?.Name ?? $"{id}"), GetSelectedIndex, SetSelectedIndex);
        var picture = Bench.Live(() => Level.bgId,
            () => [backgrounds.ElementAtOrDefault(Level.bgId) is { } chosen ? BGImage(chosen) : null]);
        picture.FillsWidth = false;
        picture.Width = 96;
        Put(Bench.Line(Bench.Captioned(Text("Background"), dropdown), picture));
    }

    private int GetSelectedIndex() => Level.bgId;

    private void SetSelectedIndex(int index) => Change(level => level.bgId = index);

    private Node BGImage(BoardViewSets.Background background)
    {
        // The tint goes on the picture's first child, which must be a Sprite or the cast throws.
        var image = Bench.Picture(background.Picture, 96);
        ((Sprite)image.Children[0]).Tint = Colour.Of(background.Tint);
        return image;
    }
}
