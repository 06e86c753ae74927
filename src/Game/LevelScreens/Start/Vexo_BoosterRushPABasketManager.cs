using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A basket with the special sweets of a streak in it.</summary>
internal sealed class Vexo_BoosterRushPABasketManager : Sprite
{
    /// <summary>The time in seconds to wait for the basket. By then it is in its place, though still swinging.</summary>
    public const double GetAnimationCompleteTime = 0.7;

    /// <summary>The angle at which the basket rests, in degrees.</summary>
    private const float Tipped = -24;

    public IReadOnlyList<Sprite> Sweets { get; }

    public Vexo_BoosterRushPABasketManager(Gallery art, IReadOnlyList<DropItemType> sweets, float size)
        : base(art["shop/RushBasketBack"])
    {
        Size = new(size);
        Sweets = [.. sweets.Select((sweet, i) => Add(Sweet(sweet, i - (sweets.Count - 1) / 2f)))];
        Add(new Sprite(art["shop/RushBasketFront"]) { Anchor = new(0.5f), Size = Size });

        Sprite Sweet(DropItemType type, float fromMiddle) => new(art[$"drops/{type}"])
        {
            Anchor = new(0.5f + 0.22f * fromMiddle, 0.52f),
            Size = new(size * 0.38f),
            Turn = -14 * fromMiddle,
        };
    }

    /// <summary>Swings the basket in from the left by its handle, which comes to rest at this place.</summary>
    public void PlayAnim(Vector2 rest)
    {
        Pivot = new(0.5f, 0.1f);
        Place = new(-Width, rest.Y - 420);
        Turn = -50;
        // A jump of negative height swings down and up again.
        Begin().JumpTo(rest.X, rest.Y, height: -200, GetAnimationCompleteTime * 0.7, ease: AutoEase.SineOut);
        Begin().RotateTo(26, GetAnimationCompleteTime * 0.8, AutoEase.SineInOut).Then().RotateTo(Tipped, 0.45, AutoEase.SineInOut);
    }

    /// <summary>Jerks the basket as its sweets leave it.</summary>
    public void Toss()
    {
        Begin().RotateTo(Tipped - 14, 0.06).Then().RotateTo(Tipped, 0.1);
        Begin().ScaleTo(1.08f, 0.9f, 0.06).Then().ScaleTo(1, 1, 0.1);
    }
}
