using System.Globalization;
using System.Numerics;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>One goal: its picture, with the remaining amount or a tick.</summary>
public sealed class Match3TargetObjectView : Node
{
    public Match3TargetItemBaseModel TargetItemBaseModel { get; }

    /// <summary>Whether pieces have arrived since the view was last updated.</summary>
    public bool HasNews => TargetItemBaseModel.Current > collectedAtLastUpdate;

    private readonly Node targetObjectItemViewUI;
    private readonly Label targetItemText;
    private readonly Sprite completeImage;
    private int collectedAtLastUpdate;

    /// <param name="size">The size of the picture.</param>
    /// <param name="numberOffset">The position of the number, from the middle of the picture.</param>
    /// <param name="numberWidth">The width that the number may fill.</param>
    public Match3TargetObjectView(
        Stage stage, Match3TargetItemBaseModel target, float size, CandyLevelData level, Vector2 numberOffset, float numberWidth)
    {
        TargetItemBaseModel = target;
        Size = new(size);
        targetObjectItemViewUI = Add(GoalSprite(stage, size, level));
        targetItemText = Add(new Label(stage.Lettering, "", size * 0.64f)
        {
            Colour = Ink.Cocoa,
            Place = Size / 2 + numberOffset,
            SingleLineWidth = numberWidth,
        });
        completeImage = Add(
            new Sprite(stage.Gallery["ui/Checkmark"]) { Size = new(size * 0.62f), Place = targetItemText.Place, Scale = 0 });
        UpdateBoardView();
    }

    /// <summary>Makes the picture jump, and updates the number.</summary>
    public void AnimateDecrease()
    {
        targetObjectItemViewUI.Grow(1.25f, 0.1).Then().Shrink(1, 0.2, AutoEase.BackOut);
        UpdateBoardView();
    }

    public void UpdateBoardView()
    {
        collectedAtLastUpdate = TargetItemBaseModel.Current;
        targetItemText.Text = TargetItemBaseModel.Left.ToString(CultureInfo.InvariantCulture);
        targetItemText.IsVisible = !TargetItemBaseModel.IsMet;

        var showsTick = completeImage.Scale > 0;
        if (showsTick == TargetItemBaseModel.IsMet) return;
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
