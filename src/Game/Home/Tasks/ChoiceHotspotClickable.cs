using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A bubble with the chosen look of a spot. A press lets the player choose again.</summary>
public sealed class ChoiceHotspotClickable : RoomBubble
{
    public ChoiceHotspotClickable(Ui ui, AreaContent content, DecorationObject spot, Action pressed)
        : base(spot, tip: new(IsLeftOf(spot) ? 180 : 60, 250), pressed)
    {
        // The picture's tip is on the left, so a bubble to the left of its spot is mirrored.
        var iconBgSprite = new Sprite(ui.Art["story/ChoiceBubble"])
        {
            Size = Size,
            Anchor = new(0.5f),
            Stretch = new(IsLeftOf(spot) ? -1 : 1, 1),
        };
        Face.Add(iconBgSprite);
        Face.Add(new Thumb(ui.Art, content, spot.Task, spot.GetActiveChoiceIndex, side: 150 * Unit, corner: 75)
        { Anchor = TopLeft, Place = new Vector2(120, 110) * Unit });
    }

    private static bool IsLeftOf(DecorationObject spot) => spot.Task.ThumbPos == ThumbPosType.Left;
}
