using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A task on offer, with its picture and its price. It is green, bobs and sparkles while the player can afford it.</summary>
public sealed class HotspotClickable : RoomBubble
{
    private const float CurveHeight = 150;
    private const double AnimationDuration = 1;
    private const double TrailStaggerDelay = 0.1;
    private const float MinimumStarScale = 0.5f;
    private const float ClickScaleUp = 1.1f;
    private const double ClickScaleDuration = 0.2;
    private const float HitShrinkScale = 0.85f;
    private const float HitExpandScale = 1.15f;
    private const double HitAnimationDuration = 0.3;
    private const double HoldDurationAfterImpacts = 0.5;
    private const double PopOutTime = 0.5;

    public bool IsAffordable { get; private set; }

    private readonly Ui ui;
    private readonly Sprite iconSprite;
    private readonly Node playParticle;

    public HotspotClickable(Ui ui, AreaContent content, TaskManager tasks, DecorationObject spot, Action pressed)
        : base(spot, new(120, 286), pressed)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        IsCostly = true;
        playParticle = Face.Add(new Node { Place = new Vector2(120, 110) * Unit });
        playParticle.Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = new(400), Opacity = 0.7f });
        foreach (var (place, wait) in new[] { (new Vector2(100, -92), 0), (new Vector2(-118, 62), 0.6) })
        {
            var spark = playParticle.Add(new Sprite(ui.Art["effects/Sparkle"]) { Place = place, Size = new(84), Scale = 0.3f });
            spark.Begin().Wait(wait).Grow(1, 0.4, AutoEase.SineInOut).Then().Shrink(0.3f, 0.5, AutoEase.SineInOut).Wait(0.7 - wait).Loop();
        }

        iconSprite = Face.Add(new Sprite(ui.Art["story/TaskBubble"]) { Size = Size, Pivot = TopLeft });
        Face.Add(new Thumb(ui.Art, content, spot.Task, choice: 0, side: 146 * Unit, corner: 73)
        { Anchor = TopLeft, Place = new Vector2(120, 106) * Unit });
        var starValue = ui.Text($"{spot.Task.StarCost}");
        Face.Add(new Row(Gap.Small, ui.Picture("rewards/Star", 60), starValue) { Place = new Vector2(114, 216) * Unit });
        Face.Begin().Change(1.5, t => Face.Y = IsAffordable ? -7 + 7 * (float)Math.Cos(t * 2 * Math.PI) : 0, AutoEase.Linear).Loop();
        ui.Game.MyDB.RewardTypeAmountChange.Listen(_ => SetRedDot(), Life);
        SetRedDot();

        // Shows whether the player can afford the task. Once they have bought it, the bubble keeps its colour.
        void SetRedDot()
        {
            if (!IsEnabled) return;
            IsAffordable = tasks.CanAfford(spot.Task);
            playParticle.IsVisible = IsAffordable;
            iconSprite.Picture = ui.Art[IsAffordable ? "story/TaskBubbleReady" : "story/TaskBubble"];
        }
    }

    /// <summary>Lets the bubble bounce, and keeps it slightly larger until the stars have arrived.</summary>
    public void PlayClickAnimation() => Face.Begin().ScaleTo(1.1f, 0.9f, 0.15).Then().ScaleTo(0.9f, 0.9f, 0.15).Then()
        .Grow(ClickScaleUp, ClickScaleDuration);

    /// <summary>
    /// Lets stars fly one after another from the counter to the bubble. They are paid only at the end; until then, the counter just shows
    /// fewer.
    /// </summary>
    /// <param name="starAnimationTarget">The star on the counter, where the stars take off.</param>
    /// <param name="pay">Called at the end, to take the stars.</param>
    public void PlayStarDeductionAnimation(SkippableMotions motions, Node starAnimationTarget, Action pay)
    {
        var starAnimationCount = Spot.Task.StarCost;
        if (starAnimationCount == 0)
        {
            pay();
            return;
        }

        var flight = new Life(Life);
        var from = starAnimationTarget.ToSurface(starAnimationTarget.Size / 2);
        var to = ToSurface(new Vector2(120, 110) * Unit);
        // The stars fly in an arc, which bends to this side of the straight line.
        var aside = from == to ? default : Vector2.Normalize(new(to.Y - from.Y, from.X - to.X));
        IsEnabled = false;
        var lastNumber = starAnimationCount - 1;
        foreach (var number in Enumerable.Range(0, starAnimationCount))
        {
            var scale = float.Lerp(1, MinimumStarScale, number / Math.Max(lastNumber, 1f));
            var star = ui.FlightLayer.Add(new Sprite(ui.Art["rewards/Star"]) { Size = new(130), Place = from, Scale = 0 });
            flight.AtEnd(star.Remove);
            motions.Begin(star).Wait(number * TrailStaggerDelay).Then(() => TakeOff(star))
                .Grow(scale, 0.15, AutoEase.BackOut)
                .RotateTo(360, AnimationDuration, AutoEase.QuadIn)
                .Change(AnimationDuration, t => AnimateStarWithCurve(star, (float)t), AutoEase.Linear)
                .Then(() => PlayHotspotImpactAnimation(star));
        }

        var lastImpact = AnimationDuration + lastNumber * TrailStaggerDelay;
        motions.Begin(this).Wait(lastImpact + HitAnimationDuration + HoldDurationAfterImpacts)
            .Then(() => Face.Shrink(0, 0.2, AutoEase.BackIn)).Wait(PopOutTime).Then(() =>
        {
            pay();
            flight.End();
        });

        void AnimateStarWithCurve(Node star, float t)
        {
            var rise = 1 - Math.Abs(1 - 2 * t);
            // The last factor rounds the top of the arc.
            star.Place = Vector2.Lerp(from, to, t) + aside * CurveHeight * rise * (1 + rise - rise * rise);
        }

        void TakeOff(Node star)
        {
            ui.ItemMover.KeepOffCounters([new(RewardTypes.Star, 1)], flight);
            ui.ItemMover.AddTrailPartilce(star);
            starAnimationTarget.DoClickAnimation();
            ui.Stage.Sound("PowerTrail");
        }

        void PlayHotspotImpactAnimation(Node star)
        {
            star.Remove();
            ui.ItemMover.PlayHitParticle(to);
            ui.Stage.Sound("UiCoinCollect");
            Face.Shrink(ClickScaleUp * HitShrinkScale, HitAnimationDuration * 0.3, AutoEase.QuadIn).Then()
                .Grow(ClickScaleUp * HitExpandScale, HitAnimationDuration * 0.4, AutoEase.BackOut).Then()
                .Shrink(ClickScaleUp, HitAnimationDuration * 0.3, AutoEase.QuadInOut);
        }
    }
}
