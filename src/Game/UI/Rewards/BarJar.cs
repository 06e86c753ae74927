/*
 * Animates a jar around a glass button that its creator passes in and that stays outside this
 * node. Show is the only entry: it ignores an unchanged state, stops the motions, resets the pose,
 * and then either plays the opening or goes straight to the resting look. An opening runs from
 * Open through Pop, which throws off the lid, to ShowAtRest, which swaps the glass for the grey
 * copy.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A jar on a <see cref="ChestBar"/>. It hops while it can be claimed, loses its lid when it is opened, and then turns grey.
/// </summary>
internal sealed class BarJar : Node
{
    private readonly Ui ui;
    private readonly ChestStop stop;
    private readonly Button glass;
    private readonly Sprite lid;
    private readonly ColorChangeScript emptied;
    private Motion? glassMotion;
    private Motion? lidMotion;
    /// <summary>
    /// Starts as neither ready nor claimed, which matches the look after construction, so a first
    /// call with that state may return early.
    /// </summary>
    private (bool IsReady, bool IsClaimed) shown;

    /// <param name="glass">The button that shows the jar without its lid.</param>
    public BarJar(Ui ui, ChestStop stop, Button glass)
    {
        this.ui = ui;
        this.stop = stop;
        this.glass = glass;
        lid = glass.Content.Add(Lid());
        emptied = Add(new ColorChangeScript { Size = glass.Size * 1.5f, Saturation = 0, IsVisible = false });
        emptied.Add(ui.Picture(stop.Jar!, glass.Width)).Anchor = new(0.5f);
        var tiltedLid = emptied.Add(Lid());
        tiltedLid.Anchor = new(0.5f);
        tiltedLid.Place = new(4, -12);
        tiltedLid.Turn = 24;
    }

    public void Show(bool isReady, bool isClaimed)
    {
        // The bar calls this at each step while it fills; without this check, the hop would
        // restart every time.
        if (shown == (isReady, isClaimed)) return;
        // Must be read before the old state is overwritten. Only a jar that was ready plays the
        // opening; one that is already claimed at the first call turns grey at once.
        var opens = shown.IsReady && isClaimed;
        shown = (isReady, isClaimed);
        glassMotion?.Stop();
        lidMotion?.Stop();
        // A stopped motion leaves its pose behind, and Pop leaves the lid hidden, so everything is
        // put back before the next look.
        glass.Y = 0;
        glass.Stretch = new(1);
        lid.Y = 0;
        lid.Turn = 0;
        lid.IsVisible = true;
        if (opens) Open();
        else ShowAtRest();
        if (isReady) Hop();
    }

    /// <summary>
    /// Creates a new sprite at each call: one for the glass, one for the grey copy, and one for
    /// each flight.
    /// </summary>
    private Sprite Lid() => ui.Picture($"{stop.Jar}.Lid", glass.Width);

    /// <summary>
    /// Relies on the state that Show has stored, as it also runs later, at the end of an opening.
    /// </summary>
    private void ShowAtRest()
    {
        emptied.IsVisible = shown.IsClaimed;
        glass.IsVisible = !shown.IsClaimed;
    }

    // Both motions take 1.5 s, so the lid rattles at every hop.
    private void Hop()
    {
        glassMotion = glass.Begin().ScaleTo(1.12f, 0.86f, 0.16).MoveTo(0, 9, 0.16)
            .Then().ScaleTo(0.94f, 1.08f, 0.18).MoveTo(0, -24, 0.18, AutoEase.QuadOut)
            .Then().MoveTo(0, 0, 0.16, AutoEase.QuadIn)
            .Then().ScaleTo(1.08f, 0.92f, 0.06).Then().ScaleTo(1, 1, 0.24, AutoEase.BackOut).Then().Wait(0.7).Loop();
        // 0.2 s of waiting, five moves of 0.1 s and 0.8 s of rest make 1.5 s. A change to one loop
        // must be matched in the other, or they drift apart.
        lidMotion = lid.Begin().Wait(0.2).Then().MoveTo(0, -12, 0.1).RotateTo(-10, 0.1).Then().RotateTo(9, 0.1)
            .Then().MoveTo(0, -4, 0.1).RotateTo(-6, 0.1).Then().RotateTo(4, 0.1).Then().MoveTo(0, 0, 0.1).RotateTo(0, 0.1)
            .Then().Wait(0.8).Loop();
    }

    /// <summary>
    /// Ends after 0.12 + 0.08 + 0.3 + 0.2 = 0.7 s, within the 0.8 s of ChestBar.JarOpening.
    /// </summary>
    private void Open() => glassMotion = glass.Begin().ScaleTo(1.25f, 0.72f, 0.12).Then(Pop)
        .ScaleTo(0.9f, 1.18f, 0.08).Then().ScaleTo(1, 1, 0.3, AutoEase.BackOut).Then().Wait(0.2).Then(ShowAtRest);

    private void Pop()
    {
        ui.Stage.Sound("ChestOpenClip");
        // The lid on the glass is only hidden, for later use. A copy flies instead, outside the
        // glass, so the glass's stretching doesn't distort it.
        lid.IsVisible = false;
        var flying = Add(Lid());
        // The lid is at the top of its picture.
        flying.Pivot = new(0.5f, 0.2f);
        flying.Y = -0.3f * glass.Height;
        flying.Begin().JumpTo(-150, -70, 170, 0.6).RotateTo(-500, 0.6);
        // Waiting and fading take 0.6 s, as long as the jump; then the copy removes itself.
        flying.Begin().Wait(0.45).Then().FadeOut(0.15).Then(flying.Remove);
        var spray = RewardBursts.Coins with
        {
            Pictures = [.. stop.Rewards.Select(reward => ui.Art.GetRewardSprite(reward.SelectRewardType).Name), .. stop.Spills],
            Speed = new(300, 800),
            Gravity = 900,
            Size = new(40, 64),
        };
        Add(new Particles(ui.Art, ui.Game.DiceFor("a jar's spray"))).Play(spray, 0, -0.3f * glass.Height);
    }
}
