using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A task on offer: what it brings, and its price. It is green, bobs and sparkles while the player can pay it.</summary>
public sealed class HotspotClickable : RoomBubble
{
    private const float CurveHeight = 150;
    private const double FlightTime = 0.7;
    private const double TrailStaggerDelay = 0.1;
    private const float MinimumStarScale = 0.5f;

    public bool IsAffordable { get; private set; }

    private readonly Ui ui;
    private readonly Sprite frame;
    private readonly Node gleam;

    public HotspotClickable(Ui ui, AreaContent content, TaskManager tasks, DecorationObject spot, Action pressed)
        : base(spot, new(120, 286), pressed)
    {
        (this.ui, Clock) = (ui, ui.Stage.Clocks.Real);
        gleam = Face.Add(new Node { Place = new Vector2(120, 110) * Unit });
        gleam.Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = new(400), Opacity = 0.7f });
        foreach (var (place, wait) in new[] { (new Vector2(100, -92), 0), (new Vector2(-118, 62), 0.6) })
        {
            var spark = gleam.Add(new Sprite(ui.Art["effects/Sparkle"]) { Place = place, Size = new(84), Scale = 0.3f });
            spark.Begin().Wait(wait).Grow(1, 0.4, AutoEase.SineInOut).Then().Shrink(0.3f, 0.5, AutoEase.SineInOut).Wait(0.7 - wait).Loop();
        }

        frame = Face.Add(new Sprite(ui.Art["story/TaskBubble"]) { Size = Size, Pivot = default });
        Face.Add(new Thumb(ui.Art, content, spot.Task, 0, 146 * Unit, 73) { Anchor = default, Place = new Vector2(120, 106) * Unit });
        Face.Add(new Row(Gap.Small, ui.Picture("rewards/Star", 60), ui.Text($"{spot.Task.StarCost}"))
        { Place = new Vector2(114, 216) * Unit });
        Face.Begin().Change(1.5, t => Face.Y = IsAffordable ? -7 + 7 * (float)Math.Cos(t * 2 * Math.PI) : 0, AutoEase.Linear).Loop();
        ui.Game.MyDB.RewardTypeAmountChange.Listen(_ => SetRedDot(), Life);
        SetRedDot();

        void SetRedDot()
        {
            if (!IsEnabled) return;
            gleam.IsVisible = IsAffordable = tasks.CanAfford(spot.Task);
            frame.Picture = ui.Art[IsAffordable ? "story/TaskBubbleReady" : "story/TaskBubble"];
        }
    }

    /// <summary>
    /// One star after another leaves the counter and jolts the bubble. Nothing is taken yet: the counter only shows less.
    /// </summary>
    /// <param name="pay">Runs at the end, and takes the stars.</param>
    public void PlayStarDeductionAnimation(Shows shows, Node counter, Action pay)
    {
        var (count, flight) = (Spot.Task.StarCost, new Life(Life));
        var (from, to) = (counter.ToSurface(counter.Size / 2), ToSurface(new Vector2(120, 110) * Unit));
        var aside = from == to ? default : Vector2.Normalize(new(to.Y - from.Y, from.X - to.X));
        IsEnabled = false;
        Face.Grow(1.1f, 0.2);
        foreach (var number in Enumerable.Range(0, count))
        {
            var star = ui.FlightLayer.Add(new Sprite(ui.Art["rewards/Star"]) { Size = new(130), Place = from, Scale = 0 });
            flight.AtEnd(star.Remove);
            shows.Begin(star).Wait(number * TrailStaggerDelay).Then(() => TakeOff(star))
                .Grow(float.Lerp(1, MinimumStarScale, number / Math.Max(count - 1f, 1)), 0.15, AutoEase.BackOut)
                .TurnTo(360, FlightTime, AutoEase.QuadIn)
                .Change(FlightTime, t =>
                    star.Place = Vector2.Lerp(from, to, (float)t) + aside * CurveHeight * (float)(4 * t * (1 - t)), AutoEase.SineIn)
                .Then(() => Hit(star));
        }

        shows.Begin(this).Wait(count == 0 ? 0 : FlightTime + (count - 1) * TrailStaggerDelay + 0.3).Then(() =>
        {
            pay();
            flight.End();
        });

        void TakeOff(Node star)
        {
            ui.ItemMover.KeepOffCounters([new(RewardTypes.Star, 1)], flight);
            ui.ItemMover.AddTrailParticle(star);
            counter.DoClickAnimation();
            ui.Stage.Sound("PowerTrail");
        }

        void Hit(Node star)
        {
            star.Remove();
            ui.ItemMover.PlayHitParticle(to);
            ui.Stage.Sound("UiCoinCollect");
            Face.Shrink(0.93f, 0.07, AutoEase.QuadIn).Then().Grow(1.26f, 0.12, AutoEase.BackOut).Then()
                .Shrink(1.1f, 0.09, AutoEase.QuadInOut);
        }
    }
}
