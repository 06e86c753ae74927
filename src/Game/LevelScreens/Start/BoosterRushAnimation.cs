/*
 * Runs the basket's whole appearance as one coroutine on the given clock. After a pause it builds
 * the basket, waits for its swing, and replaces each sweet in it with a flying copy that heads for
 * its square. The basket then drops away, the caller is told that the sweets have landed, and the
 * copies are removed.
 */
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The streak's basket swings in, throws its special sweets onto their squares, and drops off the screen.</summary>
internal sealed class BoosterRushAnimation(Ui ui, PlayScreen screen, Clock clock)
{
    private const double animationDelay = 0.8;
    private const double BasketHoldTime = 0.35;

    /// <summary>The duration of a sweet's jump, in seconds.</summary>
    private const double itemJumpToPosSpeed = 0.5;

    /// <summary>
    /// The basket waits this long after the toss before it starts to fall.
    /// </summary>
    private const double BasketFallDelay = 0.18;
    private const double FallTime = 0.6;
    private const float BasketSize = 440;

    private static readonly Vector2 Rest = new(Stage.Width / 2 + 40, 1320);

    /// <param name="landed">Called when the sweets are over their squares.</param>
    public void PlayBoosterRushAnimation(
        IReadOnlyList<(MyBoardItemSquarePosition Place, DropItemType Sweet)> boosterItemPositions, Action landed)
    {
        clock.Run(Steps(), screen.Life);

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Seconds(animationDelay);
            var sweets = boosterItemPositions.Select(item => item.Sweet);
            var basket = screen.Add(new Vexo_BoosterRushPABasketManager(ui.Art, [.. sweets], BasketSize));
            basket.Clock = clock;
            basket.PlayAnim(Rest);
            ui.Stage.Sound("GiftBagReach");

            // 0.7 s for the swing and 0.35 s of rest, so the toss comes 1.05 s after the basket
            // appears.
            yield return Wait.Seconds(Vexo_BoosterRushPABasketManager.GetAnimationCompleteTime + BasketHoldTime);
            ui.Stage.Sound("PowerTrail");
            basket.Toss();
            List<Sprite> basketItemsHolder = [];
            // The basket keeps its sweets in the order of the list, so pairing by position gives
            // each one its own square.
            foreach (var (shown, (place, _)) in basket.Sweets.Zip(boosterItemPositions)) basketItemsHolder.Add(Throw(shown, place));

            yield return Wait.Seconds(BasketFallDelay);
            basket.MoveTo(Rest.X, Stage.Height + BasketSize, FallTime, AutoEase.BackIn).RotateTo(10, FallTime).Then(basket.Remove);
            // The toss is now 0.18 + 0.6 = 0.78 s ago and a jump takes 0.5 s, so the sweets have
            // arrived. Keep that sum above the jump time if you change either.
            yield return Wait.Seconds(FallTime);
            // Called before the copies go, so that the caller can put the real sweets under them
            // without a gap.
            landed();
            basketItemsHolder.ForEach(sweet => sweet.Remove());
        }
    }

    /// <summary>
    /// Hides the sweet in the basket and starts a copy at the same point of the screen. The copy
    /// belongs to the screen, so it doesn't fall with the basket.
    /// </summary>
    private Sprite Throw(Sprite shown, MyBoardItemSquarePosition place)
    {
        var from = screen.ToLocal(shown.ToSurface(shown.Size / 2));
        var to = screen.ToLocal(screen.Board.SquarePositionToRealGlobalPosition(place));
        shown.IsVisible = false;
        var sweet = screen.Add(new Sprite(shown.Picture) { Clock = clock, Size = shown.Size, Place = from });
        // The scale is the square's side divided by the sweet's width, so it lands exactly one
        // square wide.
        sweet.Begin().JumpTo(to.X, to.Y, height: 220, itemJumpToPosSpeed, ease: AutoEase.QuadOut)
            .Shrink(screen.Board.Plan.Square / sweet.Width, itemJumpToPosSpeed);
        return sweet;
    }
}
