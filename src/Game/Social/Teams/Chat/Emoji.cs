/*
 * A button that shows one sticker and reports its index when pressed. It doesn't mark itself: the
 * popup calls Select on all its stickers after a choice.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A sticker in the panel of stickers.</summary>
public sealed class Emoji : BareButton
{
    private readonly Panel marker;
    private readonly Sprite sticker;

    internal Emoji(Ui ui, int index, string picture, Action<int> choose) : base(ui.Art)
    {
        Name = $"Sticker {index + 1}";
        Size = new(174);
        marker = Add(new Panel(ui.Art["ui/SlotChosen"]) { Size = Size, Pivot = TopLeft, Order = -1 });
        sticker = Content.Add(ui.Picture(picture, 152));
        Pressed += () => choose(index);
    }

    public void Select(bool isChosen)
    {
        marker.IsVisible = isChosen;
        // The choice made while the popup is being built causes no animation, as the sticker isn't
        // on the stage yet.
        if (isChosen && IsOnStage) sticker.DoClickAnimation();
    }
}
