using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>A cart that rolls in with the basket of a step, stands for a moment, and rolls on.</summary>
public sealed class Vexo_BoosterRushBoosterAnimation(Ui ui) : Node
{
    private const double cartComeWait = 2;
    private const double cartHangAroundWait = 2;
    private const double cartGoWait = 2;
    private const double FadeSeconds = 1;
    private const float Away = 420;

    /// <param name="step">The step whose basket comes. Step 0 has neither a basket nor a cart.</param>
    /// <param name="showAnimation">Whether the cart comes with a sound.</param>
    public void PlayBoosterGiveAnimation(int step, bool showAnimation = true)
    {
        if (step == 0 || Children.Count > 0) return;
        var BlackBG = Add(new Dim { Colour = Colour.Of("#2a0a30"), Opacity = 0 });
        var BoosterHolder = Add(new Node { Place = new(-Away, Stage.Height / 2) });
        BoosterHolder.Add(ui.Picture($"season/Basket{step}", 340)).Y = -130;
        BoosterHolder.Add(ui.Picture("shop/Cart", 512));
        foreach (var x in (float[])[-66, 130]) BoosterHolder.Add(ui.Picture("shop/CartWheel", 104)).Place = new(x, 188);
        var trollyText = BoosterHolder.Add(ui.Heading("x1", TypeSize.Title));
        trollyText.Place = new(170, -130);
        if (showAnimation) ui.Stage.Sound("ChestApperClip");
        BlackBG.FadeTo(0.75f, FadeSeconds).Wait(cartComeWait + cartHangAroundWait - FadeSeconds).FadeOut(FadeSeconds).Then(BlackBG.Remove);
        BoosterHolder.MoveTo(Stage.Width / 2, BoosterHolder.Y, cartComeWait, AutoEase.BackOut)
            .Then(() => ui.ItemMover.PlayHitParticle(BoosterHolder.ToSurface(new(0, -190)))).Wait(cartHangAroundWait)
            .MoveTo(Stage.Width + Away, BoosterHolder.Y, cartGoWait, AutoEase.BackIn).Then(BoosterHolder.Remove);
    }
}
