using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The base of reward animations that fill the screen. They have three parts: an entrance, a wait, and an exit. A press anywhere, Enter or
/// Escape ends the current part.
/// </summary>
public abstract class RewardShow : Popup
{
    /// <summary>The seconds from the start of the sound "ChestApperClip" to its thud.</summary>
    public const double ChestThud = 0.16;

    /// <summary>The seconds after a press in which other presses are ignored, so that a double click counts as one press.</summary>
    private const double MinSecondsBetweenPresses = 0.3;

    /// <summary>Whether the entrance is over.</summary>
    public bool HasArrived { get; private set; }

    public bool IsLeaving { get; private set; }

    /// <summary>Everything behind the rewards: rays, sprinkles, a ribbon. It fades out when they leave.</summary>
    protected Node Scenery { get; }

    private protected Withheld Withheld { get; }

    private readonly Particles sparks;
    private readonly Sprite rays;
    private Routine? entrance;
    private Flight? flight;
    private double ignoresPressesUntil;

    /// <param name="rewards">The granted rewards. The counters leave them out until they have landed.</param>
    /// <param name="raysFrom">The point from which the rays come.</param>
    protected RewardShow(Ui ui, RewardList rewards, Vector2 raysFrom) : base(ui)
    {
        PlayPopUpSound = false;
        PopupAnim = SelectPopupAnimation.Fade;
        BlackBG.Colour = Colour.Of("#2a0a30");
        Withheld = ui.ItemMover.Withhold(rewards, Life);
        Scenery = Body.Add(new Node { Size = Body.Size, Pivot = TopLeft });
        rays = Scenery.Add(new Sprite(ui.Art["effects/Sunburst"]) { Place = raysFrom, Size = new(1900), Opacity = 0, FadesAtSides = true });
        sparks = Scenery.Add(new Particles(ui.Art, ui.ItemMover.Dice.Split()) { Expected = [RewardBursts.Sprinkles] });
    }

    /// <summary>Ends the current part, like a press.</summary>
    public void HandlePress()
    {
        if (!IsOpen || Clock.Now < ignoresPressesUntil) return;
        ignoresPressesUntil = Clock.Now + MinSecondsBetweenPresses;
        if (IsLeaving) flight?.Finish();
        else if (HasArrived) Continue();
        else Arrive();
    }

    /// <summary>The steps of the entrance. A press can end them at any point.</summary>
    protected abstract IEnumerable<Wait> PlayEntrance();

    /// <summary>Puts everything in its place at the end of the entrance, even if that was cut short.</summary>
    protected abstract void FinishEntrance();

    /// <summary>Ends the wait after the entrance.</summary>
    protected abstract void Continue();

    protected override void Opened()
    {
        ignoresPressesUntil = Clock.Now + MinSecondsBetweenPresses;
        // The caller may be blocking the input while it waits for this show, but the show needs presses.
        Ui.Input.Blocks.SetAside(Life);
    }

    protected sealed override void InAnimation()
    {
        if (HasArrived) return;
        entrance = Clock.Run(Whole(), Life);

        IEnumerable<Wait> Whole()
        {
            foreach (var step in PlayEntrance()) yield return step;
            Arrive();
        }
    }

    // The screen has already been cleared by Leave.
    protected sealed override double OutEffectAnim() => 0;

    protected sealed override void OnTryClose() => HandlePress();

    protected sealed override void PressEnds(Touch touch) => HandlePress();

    /// <summary>Brings out the rays, with a flash and a shower of sprinkles.</summary>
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

    /// <summary>Adds a ribbon at the top, which is hidden until <see cref="Appear"/>.</summary>
    protected Node AddTitle(Words title) => Scenery.Add(new Ribbon(Ui, title) { Place = new(540, 242), MaxWidth = 800, Scale = 0 });

    /// <summary>Adds a text at the bottom that says what a press does. Enter presses it, too.</summary>
    protected Button AddHint(Words words)
    {
        var hint = Scenery.Add(new Hint(Ui, words) { Place = new(540, 1808), IsMain = true, Opacity = 0 });
        hint.Pressed += HandlePress;
        return hint;
    }

    protected static NodeMotion Appear(Node node, double wait = 0) => node.Begin().Wait(wait).Grow(1, 0.3, AutoEase.BackOut).FadeIn(0.2);

    /// <summary>Clears the screen and runs the steps, which send off the rewards. The show closes when all have landed.</summary>
    private protected void Leave(RewardList rewards, Func<Flight, IEnumerable<Wait>> steps)
    {
        if (IsLeaving) return;
        IsLeaving = true;
        foreach (var control in Scenery.Children.OfType<Control>()) control.IsSolid = false;
        Scenery.FadeOut(0.3);
        BlackBG.FadeOut(0.5);
        var started = new Flight(Ui, rewards, Close);
        flight = started;
        Life.AtEnd(() =>
        {
            // A flight that has ended fades out and removes itself.
            if (!started.Underway.HasEnded) started.Remove();
        });
        // From now on, the flight keeps the rewards off the counters.
        Withheld.Dispose();
        started.Play(steps(started));
    }

    private void Arrive()
    {
        HasArrived = true;
        entrance?.Stop();
        FinishEntrance();
    }

    /// <summary>A button that shows only its text. Its face is never painted.</summary>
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
