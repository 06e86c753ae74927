using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A show of rewards over the whole screen, in three parts: it comes, it stands, it leaves. A press anywhere, Enter or Escape ends the
/// part that is playing.
/// </summary>
public abstract class RewardShow : Popup
{
    /// <summary>"ChestApperClip" begins with a whoosh: so many seconds later the chest lands.</summary>
    public const double ChestThud = 0.16;

    /// <summary>A double click is one press.</summary>
    private const double PressRests = 0.3;

    /// <summary>Everything is in its place.</summary>
    public bool HasArrived { get; private set; }

    public bool IsLeaving { get; private set; }

    /// <summary>What the rewards stand before: rays, sprinkles, a ribbon. It fades when they leave.</summary>
    protected Node Scenery { get; }

    private protected Withheld Withheld { get; }

    private readonly Particles sparks;
    private readonly Sprite rays;
    private Routine? coming;
    private Flight? flight;
    private double restsUntil;

    /// <param name="heart">Where the rays come from.</param>
    protected RewardShow(Ui ui, RewardList rewards, Vector2 heart) : base(ui)
    {
        PlayPopUpSound = false;
        PopupAnim = SelectPopupAnimation.Fade;
        BlackBG.Colour = Colour.Of("#2a0a30");
        Withheld = ui.ItemMover.Withhold(rewards, Life);
        Scenery = Body.Add(new Node { Size = Body.Size, Pivot = default });
        rays = Scenery.Add(new Sprite(ui.Art["effects/Sunburst"]) { Place = heart, Size = new(1900), Opacity = 0, FadesAtSides = true });
        sparks = Scenery.Add(new Particles(ui.Art, ui.ItemMover.Dice.Split()) { Expected = [RewardBursts.Sprinkles] });
    }

    /// <summary>What a press does.</summary>
    public void Advance()
    {
        if (!IsOpen || Clock.Now < restsUntil) return;
        restsUntil = Clock.Now + PressRests;
        if (IsLeaving) flight?.Finish();
        else if (HasArrived) GoOn();
        else Arrive();
    }

    /// <summary>The steps of its coming. A press may cut them off anywhere.</summary>
    protected abstract IEnumerable<Wait> Come();

    /// <summary>Puts everything in its place, however far it has come.</summary>
    protected abstract void Arrived();

    /// <summary>The player has seen it.</summary>
    protected abstract void GoOn();

    protected override void Opened()
    {
        restsUntil = Clock.Now + PressRests;
        // Whoever waits for this show may be holding the input, and the show waits for a press.
        Ui.Input.Blocks.SetAside(Life);
    }

    protected sealed override void InAnimation()
    {
        if (HasArrived) return;
        coming = Clock.Run(Whole(), Life);

        IEnumerable<Wait> Whole()
        {
            foreach (var step in Come()) yield return step;
            Arrive();
        }
    }

    protected sealed override double OutEffectAnim() => 0;

    protected sealed override void OnTryClose() => Advance();

    protected sealed override void PressEnds(Touch touch) => Advance();

    /// <summary>The rays come out, in a flash and a shower of sprinkles.</summary>
    protected void Celebrate()
    {
        rays.Scale = 0.6f;
        rays.FadeIn(0.25).Grow(1, 0.4);
        rays.RotateTo(-360, 60, AutoEase.Linear).Then(() => rays.Turn = 0).Loop();
        Ui.ItemMover.PlayHitParticle(rays.Place);
        sparks.Play(RewardBursts.Flash, rays.X, rays.Y);
        sparks.Play(RewardBursts.Sprinkles, rays.X, rays.Y);
        Life.Own(sparks.Start(RewardBursts.Twinkles, rays.X, rays.Y - 150));
    }

    /// <summary>A ribbon that drops in at the top when it is told to <see cref="Appear"/>.</summary>
    protected Node AddTitle(Words title) => Scenery.Add(new Ribbon(Ui, title) { Place = new(540, 242), Widest = 800, Scale = 0 });

    /// <summary>Words at the foot that say what a press does. Enter presses them.</summary>
    protected Button AddHint(Words words)
    {
        var hint = Scenery.Add(new Hint(Ui, words) { Place = new(540, 1808), IsMain = true, Opacity = 0 });
        hint.Pressed += Advance;
        return hint;
    }

    protected static NodeMotion Appear(Node node, double wait = 0) => node.Begin().Wait(wait).Grow(1, 0.3, AutoEase.BackOut).FadeIn(0.2);

    /// <summary>The screen clears, and the show is over when what <paramref name="steps"/> send away has landed.</summary>
    private protected void Leave(RewardList rewards, Func<Flight, IEnumerable<Wait>> steps)
    {
        if (IsLeaving) return;
        IsLeaving = true;
        foreach (var control in Scenery.Children.OfType<Control>()) control.IsSolid = false;
        Scenery.FadeOut(0.3);
        BlackBG.FadeOut(0.5);
        var started = flight = new(Ui, rewards, Close);
        Life.AtEnd(() =>
        {
            if (!started.Underway.HasEnded) started.Remove();
        });
        Withheld.Dispose();
        flight.Play(steps(flight));
    }

    private void Arrive()
    {
        HasArrived = true;
        coming?.Stop();
        Arrived();
    }

    /// <summary>A button that is only its words.</summary>
    private sealed class Hint : Button
    {
        public Hint(Ui ui, Words words) : base(ui.Art["ui/ButtonGreen"])
        {
            Size = new(900, 110);
            Clock = ui.Stage.Clocks.Real;
            var text = Content.Add(new Heading(ui.Stage.Lettering, words, TypeSize.Large, Colour.Of("#3a1048")) { Room = new(900, 0) });
            text.Begin().Breathe(1.07f, 0.7);
        }

        protected override void Paint(Painter painter)
        {
        }
    }
}
