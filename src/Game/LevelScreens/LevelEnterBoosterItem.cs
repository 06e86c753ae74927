/*
 * Draws one booster slot and keeps whether it is chosen. The amount given to the constructor is
 * fixed for the life of the button and decides what a press does. With stock, the press goes
 * through Select, which changes the face and shows either the check mark or the badge; without
 * stock, it raises Missed and IsSelected stays false.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A booster that can be taken into the level. A press chooses it, another one puts it back.</summary>
public sealed class LevelEnterBoosterItem : Button
{
    public Match3BoosterType BoosterType { get; }

    public bool IsSelected { get; private set; }

    /// <summary>The player has none and wants one.</summary>
    public event Action? Missed;

    private readonly Stage stage;
    private readonly Panel badge;
    private readonly Sprite check;

    public LevelEnterBoosterItem(Stage stage, Match3BoosterType type, int amount) : base(stage.Gallery["ui/Slot"])
    {
        (this.stage, BoosterType) = (stage, type);
        (Size, Corner) = (new(236), 44);
        Content.Add(new Sprite(stage.Gallery[$"rewards/{type}"]) { Size = new(172) });
        badge = Content.Add(new Panel(stage.Gallery[amount > 0 ? "ui/Badge" : "ui/BadgeGreen"]) { Place = new(92, 89) });
        if (amount > 0)
        {
            var count = badge.Add(new Heading(stage.Lettering, $"{amount}", 44, Colour.Of("#75051f")) { Anchor = new(0.5f) });
            // A wide number stretches the badge: a count 90 wide asks for 122, while a short one
            // keeps the badge's present width.
            badge.Width = Math.Max(badge.Width, count.Width + 32);
        }
        else badge.Add(new Sprite(stage.Gallery["ui/Plus"]) { Anchor = new(0.5f), Size = new(58) });
        check = Content.Add(new Sprite(stage.Gallery["ui/Checkmark"]) { Place = new(90, 90), Size = new(92), IsVisible = false });
        Pressed += () =>
        {
            if (amount > 0) Select(!IsSelected);
            else Missed?.Invoke();
        };
    }

    private void Select(bool isSelected)
    {
        IsSelected = isSelected;
        Face = stage.Gallery[isSelected ? "ui/SlotChosen" : "ui/Slot"];
        (check.IsVisible, badge.IsVisible) = (isSelected, !isSelected);
        // Only the mark that has just become visible is animated, from 0.4 of its size to full
        // size.
        Node shown = isSelected ? check : badge;
        shown.Scale = 0.4f;
        shown.Grow(1, 0.2, AutoEase.BackOut);
    }
}
