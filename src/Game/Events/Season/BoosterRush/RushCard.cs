/*
 * Draws one step's card and animates it for the panel of the booster rush. The constructor builds
 * a highlight frame, rays, a basket and a hat; Choose then fades the frame, the rays and the card
 * together, driven by one share from 0 to 1. PlayHatScaleParticale is independent of that and
 * moves only the hat.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>One step of the booster rush: a hat, and below it the basket that the player gets for the step.</summary>
internal sealed class RushCard : Node
{
    private const float Faded = 0.85f;

    private static readonly string[] Grounds = ["ui/CardBlue", "ui/CardPink", "ui/CardPurple"];

    private readonly Ui ui;
    private readonly Panel selectedPanlImage;
    private readonly Panel card;
    private readonly Sprite ActiveParticaleSystem;

    /// <summary>The hat itself.</summary>
    private readonly Sprite hatGlowImage;

    /// <summary>
    /// Steps count from 1 and the arrays from 0, so step 0 would fail, as would a step beyond the
    /// three grounds.
    /// </summary>
    public RushCard(Ui ui, int step)
    {
        this.ui = ui;
        Size = new(284, 570);
        Clock = ui.Stage.Clocks.Real;
        selectedPanlImage = Add(new Panel(ui.Art["season/RushChosen"]) { Size = Size + new Vector2(28, 22), Anchor = new(0.5f), Y = -3 });
        card = Add(new Panel(ui.Art[Grounds[step - 1]]) { Size = Size, Anchor = new(0.5f) });
        var raysArea = card.Add(new Node { Size = new(264, 250), Place = new(Width / 2, 138), HidesOverflow = true });
        ActiveParticaleSystem = raysArea.Add(ui.Rays(460, opacity: 1));
        card.Add(new Row(Gap.None, ui.Picture($"season/Basket{step}", 230))
        {
            Size = new(254, 276),
            Place = new(Width / 2, 404),
            Fill = Colour.Of("#fff8ec"),
            Corner = 30,
        });
        // The hat grows with the step: 202, 214 and 226.
        hatGlowImage = card.Add(ui.Picture(SpriteCollection.santaHatOutLineSprite[step - 1], 190 + 12 * step));
        // With the pivot at the bottom edge, the hat squashes and stretches from its base.
        hatGlowImage.Pivot = new(0.5f, 1);
        hatGlowImage.Place = new(Width / 2, 246);
    }

    public void Choose(bool isChosen, double seconds)
    {
        // Starting from the present opacity avoids a jump if the card is already partly lit.
        var from = selectedPanlImage.Opacity;
        var to = isChosen ? 1 : 0;
        if (seconds == 0) Show(to);
        else Begin().Change(seconds, t => Show(float.Lerp(from, to, (float)t)));

        void Show(float share)
        {
            selectedPanlImage.Opacity = share;
            ActiveParticaleSystem.Opacity = share;
            // An unchosen card is dimmed, not hidden: a share of 0 gives 0.85, and 0.5 gives
            // 0.925.
            card.Opacity = float.Lerp(Faded, 1, share);
        }
    }

    /// <summary>The hat squashes, leaps, and lands in sparkles.</summary>
    public void PlayHatScaleParticale() => hatGlowImage.Begin().ScaleTo(1.15f, 0.8f, 0.12)
        .Then(() => ui.Stage.Sound("event_hatRush_hatChange"))
        .ScaleTo(0.95f, 1.15f, 0.15).JumpTo(hatGlowImage.X, hatGlowImage.Y, height: 90, seconds: 0.4).Then(() =>
        {
            ui.Stage.Sound("event_hatRush_hatSprakle");
            ui.ItemMover.PlayHitParticle(hatGlowImage.ToSurface(hatGlowImage.Size / 2));
        }).GrowThrough([(0.9f, 0.08), (1.05f, 0.1), (1, 0.1)]);
}
