using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;

namespace Dornapel.Platform.Scene;

/// <summary>
/// All particles over one part of the stage. Where each one is follows from its age alone, so they fly the same at any number of
/// frames.
/// </summary>
public sealed class Particles(Gallery gallery, Dice dice) : Node
{
    /// <summary>
    /// So much all particles cover together, in square units, before fewer join them, and so much before none does: nobody counts
    /// sparks in a firework, but everybody sees a stutter.
    /// </summary>
    private const float Plenty = 800_000;
    private const float Most = 1_300_000;

    public int Count { get; private set; }

    /// <summary>Bursts that may come at any moment: their pictures are kept ready.</summary>
    public Burst[] Expected { get; init; } = [];

    private readonly List<Shower> showers = [];
    private Particle[] particles = new Particle[256];
    private float covered;

    /// <summary>Lets a burst fly from a point, turned by some degrees.</summary>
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

    /// <summary>Makes room for so many at once, so that none has to be made while they fly.</summary>
    public void Preallocate(int count)
    {
        if (count > particles.Length) Array.Resize(ref particles, count);
    }

    public void Clear() => Count = 0;

    protected override void Paint(Painter painter)
    {
        foreach (var burst in Expected)
            foreach (var name in burst.Pictures)
                painter.Keep(gallery[name], burst.Size.To, burst.Size.To * gallery[name].Height / gallery[name].Width);
        var now = Clock.Now;
        for (var i = showers.Count - 1; i >= 0; i--) Pour(showers[i], now);
        showers.RemoveAll(shower => !shower.IsRunning);
        covered = 0;
        for (var i = 0; i < Count; i++)
        {
            while (i < Count && now - particles[i].Born >= particles[i].Life) particles[i] = particles[--Count];
            if (i == Count) break;
            Draw(painter, particles[i], (float)(now - particles[i].Born));
            covered += particles[i].Size * particles[i].Size;
        }
    }

    private static void Draw(Painter painter, in Particle particle, float age)
    {
        var burst = particle.Burst;
        var share = age / particle.Life;
        // The way of something that the air slows down.
        var run = burst.Drag > 0 ? (1 - MathF.Exp(-burst.Drag * age)) / burst.Drag : age;
        var place = particle.Place + particle.Speed * run + new Vector2(0, burst.Gravity * age * age / 2);
        // All particles of a picture share its pixels at the largest size.
        var size = burst.Size.To;
        var scale = particle.Size / size * burst.Growth.At(share);
        var opacity = burst.Opacity * (burst.Fade > 0 ? Math.Min(1, (1 - share) / burst.Fade) : 1);
        painter.Draw(
            particle.Picture, place.X, place.Y, size, size * particle.Picture.Height / particle.Picture.Width,
            scale, scale, particle.Turn + particle.Spin * age, opacity, isMoving: true, isLight: burst.IsLight);
    }

    private void Pour(Shower shower, double now)
    {
        if (!shower.IsRunning) return;
        var (from, last) = shower.Last;
        var pause = 1 / shower.Burst.Rate;
        // After a long time without a frame, the particles of the last moments are all that can still be seen.
        last = Math.Max(last, now - shower.Burst.Life.To);
        var span = now - last;
        for (var time = last + pause; time <= now; time += pause)
        {
            var place = Vector2.Lerp(from, shower.Place, (float)((time - last) / span));
            Add(shower.Burst, place, 0, time);
            shower.Last = (place, time);
        }
    }

    private void Add(Burst burst, Vector2 place, float turn, double time)
    {
        if (covered > Plenty && dice.Between(Plenty, Most) < covered) return;
        if (Count == particles.Length) Array.Resize(ref particles, Count * 2);
        var direction = (Roll(burst.Direction) + turn) * MathF.PI / 180;
        var towards = new Vector2(MathF.Cos(direction), -MathF.Sin(direction));
        var size = Roll(burst.Size);
        covered += size * size;
        particles[Count++] = new Particle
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
