using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A flight of one or more things over the screen. It calls back exactly once: when all have landed, when a press skips it, or when it is
/// taken off the stage.
/// </summary>
internal sealed class Flight : Node
{
    /// <summary>The seconds before a press can skip the flight, so that a double click doesn't.</summary>
    private const double SkipDelay = 0.3;

    /// <summary>The life of the flight until its callback. If the flight is skipped, its pictures fade out after that.</summary>
    public Life Underway { get; }

    public Ui Ui { get; }

    private readonly Withheld withheld;
    private Action? endTask;
    private int totalAnimationPlaying;

    public Flight(Ui ui, RewardList rewards, Action? endTask)
    {
        Ui = ui;
        this.endTask = endTask;
        Underway = new(Life);
        Pivot = TopLeft;
        ui.FlightLayer.Add(this);
        withheld = ui.ItemMover.Withhold(rewards, Underway);
        var skipsFrom = Clock.Now + SkipDelay;
        ui.Input.Touched += Skip;
        Underway.AtEnd(() => ui.Input.Touched -= Skip);
        // If the flight is taken off the stage, it calls back as soon as that is done.
        Life.AtEnd(() => ui.Stage.Clocks.Real.After(0, CallBack, ui.Stage.Root.Life));

        // Waits a moment, so that the press reaches whatever is there now, and not what the callback opens.
        void Skip(Vector2 place)
        {
            if (Clock.Now >= skipsFrom) Clock.After(0, Finish, Underway);
        }
    }

    /// <summary>Runs the steps, and ends when they are done and everything has landed.</summary>
    public void Play(IEnumerable<Wait> steps)
    {
        Clock.Run(Whole(), Underway);

        IEnumerable<Wait> Whole()
        {
            foreach (var step in steps) yield return step;
            yield return UntilLanded();
            Finish();
        }
    }

    public Wait UntilLanded() => Wait.Until(() => totalAnimationPlaying == 0);

    /// <summary>Darkens the screen until the flight is over, and blocks all presses on what is behind.</summary>
    public void AddBackdrop()
    {
        var backdrop = Ui.FlightLayer.Add(new Control { Name = "Skip", IsModal = true, Opacity = 0, Order = -2, Pivot = TopLeft });
        var dim = backdrop.Add(new Dim());
        backdrop.Size = dim.Size;
        backdrop.FadeIn(0.3);
        Underway.AtEnd(() =>
        {
            backdrop.IsSolid = false;
            backdrop.FadeOut(0.3).Then(backdrop.Remove);
        });
    }

    /// <summary>Adds a jump to a motion: the thing moves in an arc onto a target, which may be moving.</summary>
    /// <param name="height">The height of the arc. Below 0 it hangs down.</param>
    public NodeMotion Jump(NodeMotion motion, Node thing, Node target, float height, double seconds, Easer ease)
    {
        Vector2? from = null;
        var to = MiddleOf(target);
        return motion.Then().Change(seconds, t =>
        {
            from ??= thing.Place;
            if (!target.Life.HasEnded) to = MiddleOf(target);
            thing.Place = Vector2.Lerp(from.Value, to, (float)t) - new Vector2(0, (float)(4 * height * t * (1 - t)));
        }, ease);
    }

    /// <summary>
    /// Lets a thing land at the end of its motion: it disappears in a splash, the target bumps, and the counters add what it carried.
    /// </summary>
    /// <param name="bump">The sizes and times of the target's bump, if it isn't the usual one.</param>
    public void LandAfter(
        NodeMotion motion, Node thing, Node? target, string sound, RewardDataType carried = default,
        (float Scale, double Seconds)[]? bump = null)
    {
        totalAnimationPlaying++;
        motion.Then(() =>
        {
            totalAnimationPlaying--;
            var place = thing.Place;
            Ui.ItemMover.Pool.DespawnThis(thing);
            if (Underway.HasEnded) return;
            Ui.ItemMover.PlayHitParticle(place);
            if (sound != "") Ui.Stage.Sound(sound);
            if (target is { IsOnStage: true })
            {
                if (bump is null) target.DoClickAnimation(ClickAnimation.Sizes.Size4);
                else target.Begin().GrowThrough(bump);
            }
            withheld.Land(carried);
        });
    }

    public void Finish()
    {
        if (Underway.HasEnded) return;
        Underway.End();
        FadeOut(totalAnimationPlaying > 0 ? 0.15 : 0).Then(Remove);
        CallBack();
    }

    public static Vector2 MiddleOf(Node node) => node.ToSurface(node.Size / 2);

    private void CallBack()
    {
        var callback = endTask;
        endTask = null;
        callback?.Invoke();
    }
}
