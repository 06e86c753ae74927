using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The sweets that fall into the level: a row for each kind, with its weight. Pressing the picture changes the kind.</summary>
public sealed class ColorCandyOperations : EditorPanel
{
    private IEnumerable<DropItemType> UnusedKinds =>
        DropKinds.Everything.Select(kind => kind.Type).Except(Level.numberOfDrop.dropItemTypes);

    public ColorCandyOperations(LevelEditorManager editor) : base(editor, spacing: 7)
    {
        var plusButton = Bench.Tool("Add", Text("AddColour"), AddDropMenu);
        Put(
            Bench.Heading("Colours", Text("Colours"), Bench.When(() => GetNextDropItemType() != DropItemType.None, plusButton)),
            // The bar is made again whenever a kind changes.
            Bench.Live(() => string.Join(' ', Level.numberOfDrop.dropItemTypes), () => [new ShareBar(editor)]),
            Rows(() => Level.numberOfDrop.dropItemTypes, CandyDropSetMenu));
    }

    /// <summary>The next kind to add, or None if every kind has a row. The six colours come first.</summary>
    private DropItemType GetNextDropItemType() => UnusedKinds.Order().FirstOrDefault();

    /// <summary>Adds the next kind, with the weight 0.</summary>
    private void AddDropMenu() => Change(level =>
    {
        level.numberOfDrop.dropItemTypes.Add(GetNextDropItemType());
        level.numberOfDrop.dropPosibility.Add(0);
    });

    /// <summary>Removes a kind.</summary>
    private void RemoveDropMenu(int place) => Change(level =>
    {
        level.numberOfDrop.dropItemTypes.RemoveAt(place);
        level.numberOfDrop.dropPosibility.RemoveAt(place);
    });

    private Row CandyDropSetMenu(DropItemType type, int place)
    {
        var name = Text("Weight", ("kind", Names.Of(type)));
        var shareText = Bench.Say(() => $"{CalculateRealValues(Level.numberOfDrop, place)}%", Bench.Usual, BenchInk.Quiet);
        shareText.Width = 54;
        shareText.Align = Align.Right;
        var picture = Bench.Picture(EditorSpritesCollections.GetSprite(type), 36);
        Bench.Follow((Sprite)picture.Children[0], sweet => sweet.Tint = GetValue() > 0 ? default : BenchInk.Ground);
        var otherKindText = Text("OtherKind", ("kind", Names.Of(type)));
        var kindButton = Bench.Cell(picture, otherKindText, new(Bench.Target), () => KindPicker.OfDrops(
            Manager, otherKindText, UnusedKinds, picked => Change(level => level.numberOfDrop.dropItemTypes[place] = picked)));

        // The ellipsis gives the slider another name than the field for the weight.
        return Bench.Line(
            kindButton,
            Bench.Slider(Words.Join(name, "…"), GetValue, UpdateDropProbablity, min: 0, max: 100, width: 158, ShareBar.InkOf(type)),
            Bench.Clamping(name, GetValue, UpdateDropProbablity, min: 0, max: 100, width: 66),
            shareText,
            Bench.Cross(Text("RemoveKind", ("kind", Names.Of(type))), () => RemoveDropMenu(place)));

        int GetValue() => (int)Level.numberOfDrop.dropPosibility[place];

        void UpdateDropProbablity(int weight) => Change(level => level.numberOfDrop.dropPosibility[place] = weight);
    }

    /// <summary>The share of a kind among all sweets that fall, in per cent.</summary>
    private static int CalculateRealValues(DropCandyItemSet set, int place)
    {
        var sum = set.dropPosibility.Sum();
        return sum > 0 ? (int)(set.dropPosibility[place] * 100 / sum) : 0;
    }
}
