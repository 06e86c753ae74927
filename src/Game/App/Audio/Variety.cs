using Dornapel.Platform.Chance;
using Dornapel.Platform.Sound;

namespace Dornapel.Game.App;

/// <summary>Keeps what is heard often from being heard the same.</summary>
public sealed class Variety
{
    private const double MostDecibels = 1.5;
    private const double MostCents = 30;

    // Dice of its own: what is heard never changes which sweets fall.
    private readonly Dice dice = new(4);
    private readonly Dictionary<string, Sound> last = [];

    /// <summary>One of several sounds, and never the same twice.</summary>
    public Sound Choose(string name, IReadOnlyList<Sound> sounds) => sounds.Count == 1 ? sounds[0]
        : last[name] = dice.Pick([.. sounds.Where(sound => sound != last.GetValueOrDefault(name))]);

    /// <summary>How much louder and how much higher this time.</summary>
    public (double Volume, double Pitch) Vary() =>
        (Math.Pow(10, dice.Between(-MostDecibels, MostDecibels) / 20), Math.Pow(2, dice.Between(-MostCents, MostCents) / 1200));
}
