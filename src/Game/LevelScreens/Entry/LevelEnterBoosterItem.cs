using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A booster that can be taken into the level. A press chooses it, another one puts it back.</summary>
public sealed class LevelEnterBoosterItem : BoosterSlot
{
    public bool IsSelected { get; private set; }

    /// <summary>How many the player has.</summary>
    public int Amount
    {
        get;
        set
        {
            field = value;
            ShowAmount(value);
        }
    }

    private readonly Sprite check;

    public LevelEnterBoosterItem(Stage stage, Match3BoosterType type, int amount, bool isLocked = false, bool isDisabled = false)
        : base(stage, type, new(236), isLocked, isDisabled)
    {
        check = Content.Add(new Sprite(stage.Gallery["ui/Checkmark"]) { Place = new(90, 90), Size = new(92), IsVisible = false });
        Amount = amount;
    }

    protected override bool Choose()
    {
        if (Amount <= 0) return false;
        IsSelected = !IsSelected;
        Face = Stage.Gallery[IsSelected ? "ui/SlotChosen" : "ui/Slot"];
        (check.IsVisible, Badge.IsVisible) = (IsSelected, !IsSelected);
        Node shown = IsSelected ? check : Badge;
        shown.Scale = 0.4f;
        shown.Grow(1, 0.2, AutoEase.BackOut);
        return true;
    }
}
