/*
 * Tries out three small effects on one page: a glint that crosses a coin, a jelly that wobbles
 * when the coin is pressed, and stars that shine in turn. Build places the pieces and connects the
 * coin's press to the glint and the jelly. The steps then press the coin, advance the time and
 * restart the stars, and the expectations read the locals shines and hasSecondShoneAlone.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

public sealed class RewardGleamsScene : UiScene
{
    protected override void Build()
    {
        var stars = Enumerable.Range(0, 3).Select(_ => new StarSlideController(Ui.Art["rewards/Star"]) { Size = new(240) }).ToList();
        var coin = new ColliderBtn(Ui.Art["rewards/Coin"]) { Name = "Coin", Size = new(240) };
        Add(new Column(Gap.Huge, new Row(Gap.Large, stars), coin), 540, 860);
        var glint = coin.Add(new Sprite(Ui.Art["effects/Sparkle"]) { Size = new(90), Place = new(50) });
        // With a delay of 0.1 and a run of 0.4 seconds, the glint arrives after 0.5, within the
        // one second of the step "wait".
        var shine = new StarShineHandler(glint, new(50), new(190), timeToReach: 0.4, delayBeforeStart: 0.1);
        var jelly = Add(new jellySpineController(Ui.Art["drops/GreenColor"], new Dictionary<string, Func<NodeMotion, NodeMotion>>
        {
            ["Wobble"] = motion => motion.ScaleTo(1.3f, 0.7f, 0.1).Then().ScaleTo(1, 1, 0.6, AutoEase.ElasticOut),
        }), 540, 1400);
        var shines = 0;
        var hasSecondShoneAlone = false;
        shine.ActionOnShineEnd += () => shines++;
        coin.Pressed += () =>
        {
            shine.StartShineMove();
            jelly.Place = Ui.ItemMover.GetRandomPos(jelly.Place);
            jelly.PlayInstantJellyAnim("Wobble");
        };
        ShineInTurn();

        Step("pick up the coin", () => Click(coin));
        Step("wait", () => AdvanceTime(1));
        Expect("the glint has crossed the coin, and the jelly is gone", () => shines == 1 && glint.X == 190 && !jelly.IsVisible);
        Step("start the stars again", () =>
        {
            ShineInTurn();
            // The second star starts after half a second.
            AdvanceTime(0.7);
            var shining = stars.FindAll(star => star.ShinePoint is not null);
            // The count is checked first, so that shining[0] isn't read from an empty list.
            hasSecondShoneAlone = shining.Count == 1 && shining[0] == stars[1];
        });
        Expect("the second star shone alone, and the coin can't be picked up again",
            () => hasSecondShoneAlone && shines == 1 && !coin.IsEnabled);

        void ShineInTurn()
        {
            foreach (var (order, star) in stars.Index()) star.SetOrder(order);
        }
    }
}
