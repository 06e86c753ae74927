using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A bubble with the chosen look of a spot. A press lets the player choose again.</summary>
public sealed class ChoiceHotspotClickable : RoomBubble
{
    // As a number, ThumbPos is -1 for a bubble to the left of its spot, and 1 for one to the right.
    public ChoiceHotspotClickable(Ui ui, AreaContent content, DecorationObject spot, Action pressed)
        : base(spot, new(120 - 60 * (int)spot.Task.ThumbPos, 250), pressed)
    {
        var iconBgSprite =
            new Sprite(ui.Art["story/ChoiceBubble"]) { Size = Size, Anchor = new(0.5f), Stretch = new((int)spot.Task.ThumbPos, 1) };
        Face.Add(iconBgSprite);
        Face.Add(new Thumb(ui.Art, content, spot.Task, spot.GetActiveChoiceIndex, side: 150 * Unit, corner: 75)
        { Anchor = TopLeft, Place = new Vector2(120, 110) * Unit });
    }
}
