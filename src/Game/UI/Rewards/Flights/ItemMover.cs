using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Lets things fly over the screen to their targets. It grants nothing. Every flight calls back once, even if a press skips it or there is
/// nothing to fly. All points are on the surface.
/// </summary>
public sealed partial class ItemMover
{
    private const float DownMoveHeight = -400;
    private const float SpawnScale = 1.3f;
    private const double DurationStarToScale = 0.4;
    private const double InbackDuration = 0.1;
    private const double DurationStarTOReach = 0.4;
    private const double ScaleUpDuration = 0.6;
    private const double JumpDuration = 0.8;

    /// <summary>The times of a trophy that flies as a badge: it grows and waits, then jumps, and then its button pulses.</summary>
    private const double BadgeShowSeconds = 0.9;
    private const double BadgeJumpSeconds = 0.6;
    private static readonly (float Scale, double Seconds)[] Pulse = [(0.9f, 0.2), (1.1f, 0.2), (1, 0.4)];

    /// <summary>The start of a flight if none is given.</summary>
    public static readonly Vector2 CoinSpawnPosBase = new(Stage.Width / 2, Stage.Height / 2);

    /// <summary>Raised when something has taken off or landed.</summary>
    public Signal Changed { get; }

    internal FlightTargets FlightTargets { get; }

    internal Dice Dice { get; } = new(seed: 1);

    /// <summary>Reuses the coins, because many of them fly after every level.</summary>
    internal GarbageBoy Pool => field ??= NewPool();

    private Particles Sparks
    {
        get
        {
            if (field is null || field.Life.HasEnded) field = ui.FlightLayer.Add(new Particles(ui.Art, Dice.Split()) { Order = 1 });
            return field;
        }
    }

    private readonly Ui ui;
    private readonly List<Withheld> withheld = [];

    public ItemMover(Ui ui)
    {
        this.ui = ui;
        FlightTargets = new(ui);
        Changed = new(ui.Game.Log, nameof(ItemMover));
    }

    public static ItemToMove RewardTypeToItemMove(RewardTypes kind) => kind switch
    {
        RewardTypes.Coin or RewardTypes.CoinBunch => ItemToMove.Coin,
        RewardTypes.Star => ItemToMove.Build,
        RewardTypes.Life or RewardTypes.Unlimited_Life => ItemToMove.Heart,
        RewardTypes.TapBreaker => ItemToMove.BoosterThunder,
        RewardTypes.CrossCutter => ItemToMove.BoosterMagicGun,
        RewardTypes.PowerGlove => ItemToMove.BoosterMagicWand,
        RewardTypes.FlyingWhisk => ItemToMove.Bombs,
        RewardTypes.TNTAndKnife => ItemToMove.Rockets,
        RewardTypes.MagicBowl => ItemToMove.DancingCandy,
        _ => ItemToMove.BoosterHammer,
    };

    /// <summary>Returns a random point to the left or right of a place, and a little below it.</summary>
    public Vector2 GetRandomPos(Vector2 place)
    {
        var distance = (float)Dice.Between(50, 150);
        var side = Dice.Next() > 0.5 ? -1 : 1;
        var down = (float)Dice.Between(0, 50);
        return place + new Vector2(distance * side, down);
    }

    /// <summary>Makes a node the target of flights while it is shown. The counters register themselves.</summary>
    public void Register(ItemToMove kind, Node target) => FlightTargets.Register(kind, target);

    /// <summary>Returns the target of a kind, or null if none is shown.</summary>
    public Node? GetItemMovePosition_Transform(ItemToMove kind) => FlightTargets.Find(kind);

    public Vector2? GetItemMovePosition(ItemToMove kind) =>
        GetItemMovePosition_Transform(kind) is { } target ? Flight.MiddleOf(target) : null;

    /// <summary>The number that a counter shows: how many of a kind the player has, without those that are still flying.</summary>
    public int LandedAmount(RewardTypes kind) =>
        (int)Math.Max(0, ui.Game.MyDB.GetRewardData(kind) - withheld.Sum(rewards => rewards[kind]));

    /// <summary>Keeps granted rewards off the counters until the result is disposed, so that an animation can bring them later.</summary>
    public IDisposable KeepOffCounters(RewardList rewards, Life life) => Withhold(rewards, life);

    /// <param name="pace">The speed, where 1 is the usual.</param>
    public void MultipleCoinCollectAnimation(int amount, Action? then = null, Vector2? from = null, float scale = 1, double pace = 1) =>
        Burst(new(RewardTypes.Coin, amount), then, from, scale, pace);

    /// <summary>Lets a heap of coins or stars fly to its counter.</summary>
    /// <param name="pace">The speed, where 1 is the usual.</param>
    /// <param name="sound">The sound of each landing, instead of the counter's own sound.</param>
    public void Burst(
        RewardDataType reward, Action? then = null, Vector2? from = null, float scale = 1, double pace = 1, string? sound = null) =>
        Fly([reward], then, flight => flight.Burst(reward, from ?? CoinSpawnPosBase, scale, pace, sound));

    /// <summary>Lets one reward fly to its counter, or into the backpack.</summary>
    public void SpawnAndMoveItemReward(RewardDataType reward, Action? then = null, Vector2? from = null) =>
        Fly([reward], then, flight => flight.ToCounter(reward, from ?? CoinSpawnPosBase, scale: 0.9f));

    /// <summary>Lets any picture fly to a target on a curve.</summary>
    public void MoveItem(
        Picture picture, Vector2 from, Node target, Action? then = null, double seconds = 0.8, string sound = "PowerGoInButton") =>
        FlyWithoutReward(then, flight =>
        {
            var thing = Spawn(flight, picture, from);
            flight.LandAfter(Curve(thing, target, seconds, endScale: 0.7f), thing, target, sound);
        });

    /// <summary>Lets stars fly to their counter on a curve, one after another.</summary>
    /// <param name="gap">The seconds from one star to the next.</param>
    /// <param name="landed">Called for each star.</param>
    public void MoveStars(int amount, Node from, string sound, double gap = 0, Action? landed = null)
    {
        var place = Flight.MiddleOf(from);
        Fly([new(RewardTypes.Star, amount)], then: null, Steps);

        IEnumerable<Wait> Steps(Flight flight)
        {
            var target = FlightTargets.For(RewardTypes.Star, flight.Underway);
            for (var i = 0; i < amount; i++)
            {
                var star = Spawn(flight, ui.Art.GetRewardSprite(RewardTypes.Star), place);
                var motion = Curve(star, target, 0.8, endScale: 0.6f).Then(() => landed?.Invoke());
                flight.LandAfter(motion, star, target, sound, new(RewardTypes.Star, 1));
                yield return Wait.Seconds(gap);
            }
        }
    }

    /// <summary>Lets any picture appear in a splash, and fly to a target in an arc from underneath.</summary>
    public void SpawnAndMoveItem(
        Picture picture, Vector2 from, Node target, Action? then = null, double seconds = 0.8, string sound = "PowerGoInButton") =>
        FlyWithoutReward(then, flight =>
        {
            var thing = Spawn(flight, picture, from);
            PlayHitParticle(from);
            ui.Stage.Sound("HammerSpkMainScreen");
            var motion = flight.Jump(thing.Begin(), thing, target, DownMoveHeight, seconds, AutoEase.QuadIn)
                .Shrink(0.7f, seconds, AutoEase.QuadIn);
            flight.LandAfter(motion, thing, target, sound);
        });

    /// <summary>Lets a star appear, move back a little, and spin to a target.</summary>
    public void SpawnAndMoveStar(Node target, Action? then = null, Vector2? from = null, string sound = "") =>
        FlyWithoutReward(then, flight =>
        {
            var star = Spawn(flight, ui.Art.GetRewardSprite(RewardTypes.Star), from ?? CoinSpawnPosBase);
            star.Scale = 0;
            var appearance = star.Grow(SpawnScale, DurationStarToScale, AutoEase.BounceOut)
                .Then().MoveBy(-100, 100, InbackDuration, AutoEase.SineIn);
            var motion = flight.Jump(appearance, star, target, height: -180, DurationStarTOReach, AutoEase.QuadIn)
                .RotateTo(360, DurationStarTOReach, AutoEase.Linear).Shrink(0.6f, DurationStarToScale, AutoEase.Linear);
            flight.LandAfter(motion, star, target, sound);
        });

    /// <summary>
    /// Lets points of an event grow in the middle of the screen, and jump into its button. Meanwhile, a press can only skip this.
    /// </summary>
    /// <param name="picture">The picture of the points. By default, a trophy.</param>
    public void PlayTrophiesCollectAnimation(int amount, Node button, Action? then = null, Picture? picture = null) =>
        PlayTrophiesCollectAnimation([new(picture ?? ui.Art["ui/Trophy"], amount, () => button)], then);

    /// <summary>Plays the same animation for several events side by side. The last trophy lands after three seconds at most.</summary>
    public void PlayTrophiesCollectAnimation(IReadOnlyList<Trophy> trophies, Action? then = null)
    {
        const int perLine = 3;
        const float distance = 240;
        var inTheAir = trophies.ToList();
        Fly(rewards: [], then: LandAll, Steps);

        void LandAll()
        {
            foreach (var trophy in inTheAir.ToList()) Land(trophy);
            then?.Invoke();
        }

        void Land(Trophy trophy)
        {
            var wasInTheAir = inTheAir.Remove(trophy);
            if (wasInTheAir) trophy.Landed?.Invoke();
        }

        IEnumerable<Wait> Steps(Flight flight)
        {
            flight.Add(new Control { Name = "Skip", IsModal = true }.CoverStage(ui));

            // The trophies grow in rows, which are centred on the screen.
            var lines = trophies.Chunk(perLine).ToList();
            var things = new List<Sprite>();
            foreach (var (y, line) in lines.Index())
            {
                foreach (var (x, trophy) in line.Index())
                {
                    var fromMiddle = new Vector2(x - (line.Length - 1) / 2f, y - (lines.Count - 1) / 2f) * distance;
                    things.Add(Spawn(flight, trophy.Picture, CoinSpawnPosBase + fromMiddle));
                }
            }
            var size = things.Count == 1 ? 1.5f : 1.2f;
            foreach (var (thing, trophy) in things.Zip(trophies))
            {
                if (trophy.Amount > 0)
                    thing.Add(new Heading(ui.Stage.Lettering, $"+{trophy.Amount}", TypeSize.Large, Ink.Cocoa) { Anchor = new(0.5f, 1) });
                thing.Scale = 0;
                if (trophy.FliesAsBadge) thing.Begin().GrowThrough([(1.1f * size, 0.5), (size, 0.2)]);
                else thing.Grow(size, ScaleUpDuration, AutoEase.BackOut);
            }

            foreach (var sound in trophies.Select(trophy => trophy.Sounds?.Appears ?? "PowerTrail").Distinct()) ui.Stage.Sound(sound);
            var hasBadges = trophies.Any(trophy => trophy.FliesAsBadge);
            // A single trophy is shown for a moment longer. With several, each waits for its turn anyway.
            var extraSeconds = things.Count == 1 ? 0.6 : 0;
            yield return Wait.Seconds(hasBadges ? BadgeShowSeconds : ScaleUpDuration + extraSeconds);

            var secondsBetweenJumps = Math.Min(0.3, 1.5 / things.Count);
            foreach (var (thing, trophy) in things.Zip(trophies))
            {
                var target = trophy.Target();
                var seconds = trophy.FliesAsBadge ? BadgeJumpSeconds : JumpDuration;
                var ease = trophy.FliesAsBadge ? AutoEase.CubeIn : AutoEase.QuadIn;
                var motion = target is null
                    ? thing.FadeOut(0.3)
                    : flight.Jump(thing.Begin(), thing, target, height: 380, seconds, ease).Shrink(0.8f, seconds, AutoEase.BackIn);
                flight.LandAfter(motion.Then(() => Land(trophy)), thing, target, trophy.Sounds?.Lands ?? "PowerGoInButton",
                    bump: trophy.FliesAsBadge ? Pulse : null);
                yield return Wait.Seconds(secondsBetweenJumps);
            }

            yield return flight.UntilLanded();
            yield return Wait.Seconds(hasBadges ? Pulse.Sum(step => step.Seconds) : 0.3);
        }
    }

    public void PlayHitParticle(Vector2 place) => Sparks.Play(RewardBursts.SplashParticale, place.X, place.Y);

    /// <summary>Lets coins spring out of something, as a decoration.</summary>
    public void PlayCoinSpray(Vector2 place) => Sparks.Play(RewardBursts.Coins, place.X, place.Y);

    /// <summary>Lets a node leave a trail of sparkles for as long as it lives.</summary>
    public void AddTrailPartilce(Node flying) => flying.Add(new Wake(Sparks) { Anchor = new(0.5f) });

    internal void Fly(RewardList rewards, Action? then, Func<Flight, IEnumerable<Wait>> steps)
    {
        var flight = new Flight(ui, rewards, then);
        flight.Play(steps(flight));
    }

    internal Withheld Withhold(RewardList rewards, Life life)
    {
        var held = new Withheld(this);
        withheld.Add(held);
        held.Hold(rewards);
        life.Own(held);
        return held;
    }

    /// <summary>Lets the counters include rewards again. Returns whether they must be updated.</summary>
    internal bool Forget(Withheld held)
    {
        var wasWithheld = withheld.Remove(held);
        return wasWithheld && !ui.Stage.Root.Life.HasEnded;
    }

    private void FlyWithoutReward(Action? then, Action<Flight> launch)
    {
        var flight = new Flight(ui, rewards: [], then);
        launch(flight);
        flight.Play(steps: []);
    }

    private static NodeMotion Curve(Node thing, Node target, double seconds, float endScale)
    {
        var from = thing.Place;
        var to = Flight.MiddleOf(target);
        var curve = Route.Through(from, (from + to) / 2 + new Vector2(-200, -150), to);
        return thing.Begin().Follow(curve, seconds, AutoEase.QuadIn).Shrink(endScale, seconds, AutoEase.QuadIn);
    }

    private GarbageBoy NewPool()
    {
        var pool = new GarbageBoy(ui.Stage.Clocks.Real, ui.Stage.Root.Life, ui.Game.Log, culling_ExcessObjectsIntervals: 0);
        pool.ManageRecycleBin(new(nameof(RewardTypes.Coin), () => new Sprite(ui.Art.GetRewardSprite(RewardTypes.Coin))));
        return pool;
    }

    private Sprite Spawn(Flight flight, Picture picture, Vector2 place)
    {
        var thing = flight.Add(new Sprite(picture) { Place = place, Size = new(150, 150 * picture.Height / picture.Width) });
        AddTrailPartilce(thing);
        return thing;
    }

    /// <summary>Leaves sparkles wherever it is drawn.</summary>
    private sealed class Wake(Particles sparks) : Node
    {
        private Shower? shower;

        protected override void Paint(Painter painter)
        {
            var place = ToSurface(Vector2.Zero);
            if (shower is null)
            {
                shower = sparks.Start(RewardBursts.TrailParticale, place.X, place.Y);
                Life.Own(shower);
            }
            shower.Place = place;
        }
    }
}
