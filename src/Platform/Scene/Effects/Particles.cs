using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;

namespace Dornapel.Platform.Scene;

/// <summary>
/// All particles over one part of the stage. The position of each depends only on its age, so they fly the same at any frame rate.
/// </summary>
public sealed class Particles(Gallery gallery, Dice dice) : Node
{
    /// <summary>
    /// If particles cover more than this area, in square units, fewer new ones start. Nobody counts sparks in a firework, but everybody
    /// sees a stutter.
    /// </summary>
    private const float CrowdedArea = 800_000;

    /// <summary>If particles cover more than this area, no new ones start.</summary>
    private const float MaxArea = 1_300_000;

    public int Count { get; private set; }

    /// <summary>Bursts that may start at any moment. Their pictures are kept ready.</summary>
    public Burst[] Expected { get; init; } = [];

    private readonly List<Shower> showers = [];
    private Particle[] particles = new Particle[256];
    private float coveredArea;

    /// <summary>Starts a burst at a point, turned by some degrees.</summary>
    public void Play(Burst burst, float x, float y, float turn = 0)
    {
        for (var i = 0; i < burst.Count; i++) Add(burst, new(x, y), turn, Clock.Now);
    }

    public Shower Start(Burst burst, float x, float y)
    {
        var shower = new Shower(burst, new(x, y), Clock.Now);
        showers.Add(shower);
        return shower;
    }

    /// <summary>Reserves memory for this many particles, so that none has to be reserved while they fly.</summary>
    public void Preallocate(int count)
    {
        if (count > particles.Length) Array.Resize(ref particles, count);
    }

    public void Clear() => Count = 0;

    protected override void Paint(Painter painter)
    {
        foreach (var burst in Expected)
            foreach (var name in burst.Pictures)
                painter.Prepare(gallery[name], burst.Size.To, burst.Size.To * gallery[name].Height / gallery[name].Width);
        var now = Clock.Now;
        for (var i = showers.Count - 1; i >= 0; i--) Emit(showers[i], now);
        showers.RemoveAll(shower => !shower.IsRunning);
        coveredArea = 0;
        for (var i = 0; i < Count; i++)
        {
            // The last particle takes the place of one that has ended.
            while (i < Count && now - particles[i].Born >= particles[i].Life)
            {
                Count--;
                particles[i] = particles[Count];
            }
            if (i == Count) break;
            Draw(painter, particles[i], (float)(now - particles[i].Born));
            coveredArea += particles[i].Size * particles[i].Size;
        }
    }

    private static void Draw(Painter painter, in Particle particle, float age)
    {
        var burst = particle.Burst;
        var share = age / particle.Life;
        // The air slows the particle down.
        var slowedAge = burst.Drag > 0 ? (1 - MathF.Exp(-burst.Drag * age)) / burst.Drag : age;
        var place = particle.Place + particle.Speed * slowedAge + new Vector2(0, burst.Gravity * age * age / 2);
        // All particles with the same picture share its pixels at the largest size.
        var size = burst.Size.To;
        var scale = particle.Size / size * burst.Growth.At(share);
        var opacity = burst.Opacity * (burst.Fade > 0 ? Math.Min(1, (1 - share) / burst.Fade) : 1);
        painter.Draw(
            particle.Picture, place.X, place.Y, size, size * particle.Picture.Height / particle.Picture.Width,
            scale, scale, particle.Turn + particle.Spin * age, opacity, isMoving: true, isLight: burst.IsLight);
    }

    private void Emit(Shower shower, double now)
    {
        if (!shower.IsRunning) return;
        var (lastPlace, lastTime) = shower.Last;
        var pause = 1 / shower.Burst.Rate;
        // After a long time without a frame, only the particles of the last moments can still be seen.
        lastTime = Math.Max(lastTime, now - shower.Burst.Life.To);
        var span = now - lastTime;
        for (var time = lastTime + pause; time <= now; time += pause)
        {
            var place = Vector2.Lerp(lastPlace, shower.Place, (float)((time - lastTime) / span));
            Add(shower.Burst, place, turn: 0, time);
            shower.Last = (place, time);
        }
    }

    private void Add(Burst burst, Vector2 place, float turn, double time)
    {
        if (coveredArea > CrowdedArea && dice.Between(CrowdedArea, MaxArea) < coveredArea) return;
        if (Count == particles.Length) Array.Resize(ref particles, Count * 2);
        var direction = (Roll(burst.Direction) + turn) * MathF.PI / 180;
        var towards = new Vector2(MathF.Cos(direction), -MathF.Sin(direction));
        var size = Roll(burst.Size);
        coveredArea += size * size;
        particles[Count] = new Particle
        {
            Burst = burst,
            Picture = gallery[dice.Pick(burst.Pictures)],
            Born = time,
            Life = Roll(burst.Life),
            Place = place + towards * Roll(burst.Distance),
            Speed = towards * Roll(burst.Speed),
            Size = size,
            Turn = Roll(burst.Turn) + turn,
            Spin = Roll(burst.Spin),
        };
        Count++;
    }

    private float Roll(Spread spread) => spread.At(dice.Next());

    private struct Particle
    {
        public Burst Burst;
        public Picture Picture;
        public double Born;
        public float Life;
        public Vector2 Place;
        public Vector2 Speed;
        public float Size;
        public float Turn;
        public float Spin;
    }
}
