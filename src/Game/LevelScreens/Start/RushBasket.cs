/*
 * Builds a basket in layers: the back is the sprite itself, then come the sweets, then the front
 * that holds them in.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A basket with the special sweets of a streak in it.</summary>
internal sealed class RushBasket : Sprite
{
    public IReadOnlyList<Sprite> Sweets { get; }

    public RushBasket(Gallery art, IReadOnlyList<DropItemType> sweets, float size) : base(art["shop/RushBasketBack"])
    {
        Size = new(size);
        // The second argument is the distance from the middle. Three sweets get -1, 0 and 1, so
        // they stand at 0.28, 0.5 and 0.72 of the width.
        Sweets = [.. sweets.Select((sweet, i) => Add(Sweet(sweet, i - (sweets.Count - 1) / 2f)))];
        Add(new Sprite(art["shop/RushBasketFront"]) { Anchor = new(0.5f), Size = Size });

        Sprite Sweet(DropItemType type, float side) =>
            new(art[$"drops/{type}"]) { Anchor = new(0.5f + 0.22f * side, 0.52f), Size = new(size * 0.38f), Turn = -14 * side };
    }
}
