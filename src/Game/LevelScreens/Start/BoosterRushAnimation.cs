using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The streak's basket drops in, throws its special sweets onto their squares, and falls away.</summary>
internal sealed class BoosterRushAnimation(Ui ui, PlayScreen screen, Clock clock)
{
    private const double animationDelay = 0.8;
    private const double BasketHoldTime = 0.35;
    private const double itemJumpToPosSpeed = 0.5;
    private const double DropTime = 0.3;
    private const double FallTime = 0.6;
    private const float Side = 440;

    private static readonly Vector2 Rest = new(Stage.Width / 2, 1500);

    /// <param name="landed">The sweets are over their squares.</param>
    public void PlayBoosterRushAnimation(IReadOnlyList<(MyBoardItemSquarePosition Place, DropItemType Sweet)> sweets, Action landed)
    {
        clock.Run(Steps(), screen.Life);

        IEnumerable<Wait> Steps()
        {
            var basket = screen.Add(new RushBasket(ui.Art, [.. sweets.Select(one => one.Sweet)], Side));
            (basket.Clock, basket.Place) = (clock, new(Rest.X, -Side));
            yield return Wait.Seconds(animationDelay);
            basket.MoveTo(Rest.X, Rest.Y, DropTime, AutoEase.QuadIn).Then(() => ui.Stage.Sound("GiftBagReach"))
                .StretchTo(1.18f, 0.8f, 0.08).Then().StretchTo(1, 1, 0.22, AutoEase.BackOut);
            yield return Wait.Seconds(2 * DropTime + BasketHoldTime);
            ui.Stage.Sound("PowerTrail");
            foreach (var (shown, (place, _)) in basket.Sweets.Zip(sweets)) Throw(shown, place);
            basket.Begin().Wait(0.2).MoveTo(Rest.X, Stage.Height + Side, FallTime, AutoEase.BackIn).Then(basket.Remove);
            yield return Wait.Seconds(itemJumpToPosSpeed);
            landed();
        }
    }

    private void Throw(Sprite shown, MyBoardItemSquarePosition place)
    {
        var from = screen.ToLocal(shown.ToSurface(shown.Size / 2));
        var to = screen.ToLocal(screen.Board.SquarePositionToRealGlobalPosition(place));
        shown.IsVisible = false;
        var sweet = screen.Add(new Sprite(shown.Picture) { Clock = clock, Size = shown.Size, Place = from });
        sweet.Begin().JumpTo(to.X, to.Y, 220, itemJumpToPosSpeed, ease: AutoEase.QuadOut)
            .Shrink(screen.Board.Plan.Square / sweet.Width, itemJumpToPosSpeed).Then(sweet.Remove);
    }
}
