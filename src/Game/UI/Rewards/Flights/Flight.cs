using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Things in the air, and who waits for them. However it ends (landed, skipped by a press, taken off the stage), it calls back
/// once.
/// </summary>
internal sealed class Flight : Node
{
    /// <summary>The second half of a double click skips nothing.</summary>
    private const double SkipWaits = 0.3;

    /// <summary>Lasts until the callback; what is left of a skipped flight fades a moment longer.</summary>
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
        Pivot = default;
        ui.FlightLayer.Add(this);
        withheld = ui.ItemMover.Withhold(rewards, Underway);
        var skipsFrom = Clock.Now + SkipWaits;
        ui.Input.Touched += Skip;
        Underway.AtEnd(() => ui.Input.Touched -= Skip);
        Life.AtEnd(() => ui.Stage.Clocks.Real.After(0, CallBack, ui.Stage.Root.Life));

        // A moment later, so that the press belongs to what stands there now, not to what the callback opens.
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
            yield return Landed();
            Finish();
        }
    }

    public Wait Landed() => Wait.Until(() => totalAnimationPlaying == 0);

    /// <summary>Darkens the screen and takes every press, for as long as it is under way.</summary>
    public void AddBackdrop()
    {
        var backdrop = Ui.FlightLayer.Add(new Control { Name = "Skip", IsModal = true, Opacity = 0, Order = -2, Pivot = default });
        backdrop.Size = backdrop.Add(new Dim()).Size;
        backdrop.FadeIn(0.3);
        Underway.AtEnd(() =>
        {
            backdrop.IsSolid = false;
            backdrop.FadeOut(0.3).Then(backdrop.Remove);
        });
    }

    /// <summary>Jumps on a bow onto a target, which may be moving.</summary>
    /// <param name="height">Of the bow; below 0 it hangs down.</param>
    public NodeMotion Jump(NodeMotion after, Node thing, Node target, float height, double seconds, Easer ease)
    {
        Vector2? from = null;
        var to = MiddleOf(target);
        return after.Then().Change(seconds, t =>
        {
            from ??= thing.Place;
            if (!target.Life.HasEnded) to = MiddleOf(target);
            thing.Place = Vector2.Lerp(from.Value, to, (float)t) - new Vector2(0, (float)(4 * height * t * (1 - t)));
        }, ease);
    }

    /// <summary>
    /// At the end of its motion the thing is gone in a splash, the target gives way, and the counters count what it carried.
    /// </summary>
    /// <param name="bump">The sizes that the target takes on, in the place of the usual ones.</param>
    public void LandAfter(
        NodeMotion motion, Node thing, Node? target, string sound, RewardDataType carried = default, (float, double)[]? bump = null)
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
        var once = endTask;
        endTask = null;
        once?.Invoke();
    }
}
