using Dornapel.Platform.Interface;
using System.Globalization;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One goal: its picture, and how many are left or a tick.</summary>
public sealed class Match3TargetObjectView : Node
{
    private const float LargestFigures = 76;
    private const float FiguresBelow = 56;

    public Match3TargetItemBaseModel TargetItemBaseModel { get; }

    private readonly Node targetObjectItemViewUI;
    private readonly Label targetItemText;
    private readonly Sprite completeImage;

    /// <param name="isNarrow">The number stands under the picture, where it has room, and not on its corner.</param>
    public Match3TargetObjectView(Stage stage, Match3TargetItemBaseModel target, float size, CandyLevelData level, bool isNarrow = false)
    {
        TargetItemBaseModel = target;
        Size = new(size);
        targetObjectItemViewUI = Add(GoalSprite(stage, size, level));
        var figures = isNarrow ? FiguresBelow : Math.Min(size * 0.6f, LargestFigures);
        targetItemText = Add(isNarrow
            ? new Label(stage.Lettering, "", figures) { Colour = Ink.Cocoa, Place = new(size / 2, size * 1.59f), Room = new(88, 0), Wraps = false }
            : new Label(stage.Lettering, "", figures)
            {
                Outline = Ink.Cocoa,
                OutlineWidth = figures * 0.11f,
                Shadow = 3,
                Place = new(size * 0.8f, size * 0.82f),
            });
        completeImage = Add(new Sprite(stage.Gallery["ui/Checkmark"])
        {
            Size = new(size * 0.62f),
            Place = isNarrow ? targetItemText.Place : new(size * 0.86f, size * 0.8f),
            Scale = 0,
        });
        UpdateBoardView();
    }

    /// <summary>Something has arrived: the picture jumps, and the number follows.</summary>
    public void AnimateDecrease()
    {
        targetObjectItemViewUI.Grow(1.25f, 0.1).Then().Shrink(1, 0.2, AutoEase.BackOut);
        UpdateBoardView();
    }

    private void UpdateBoardView()
    {
        targetItemText.Text = TargetItemBaseModel.Left.ToString(CultureInfo.InvariantCulture);
        targetItemText.IsVisible = !TargetItemBaseModel.IsMet;
        if (TargetItemBaseModel.IsMet == completeImage.Scale > 0) return;
        if (TargetItemBaseModel.IsMet) completeImage.Grow(1.3f, 0.14).Then().Shrink(1, 0.2, AutoEase.BackOut);
        else completeImage.Scale = 0;
    }

    private Sprite GoalSprite(Stage stage, float size, CandyLevelData level)
    {
        var art = stage.Gallery[Match3TargetItemsImages.Of(TargetItemBaseModel.Type, level)];
        var scale = size / Math.Max(art.Width, art.Height);
        return new(art) { Size = new(art.Width * scale, art.Height * scale), Place = Size / 2 };
    }
}
