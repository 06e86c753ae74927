using Dornapel.Platform.Chance;
using Dornapel.Platform.Sound;

namespace Dornapel.Game.App;

/// <summary>Varies frequent sounds, so that they don't always sound the same.</summary>
public sealed class Variety
{
    private const double MaxDecibels = 1.5;
    private const double MaxCents = 30;

    // Sounds have their own dice, so that they never change which sweets fall.
    private readonly Dice dice = new(seed: 4);
    private readonly Dictionary<string, Sound> last = [];

    /// <summary>Picks one of several sounds, but never the same one twice in a row.</summary>
    public Sound Choose(string name, IReadOnlyList<Sound> sounds)
    {
        if (sounds.Count == 1) return sounds[0];
        var previous = last.GetValueOrDefault(name);
        var choice = dice.Pick([.. sounds.Where(sound => sound != previous)]);
        last[name] = choice;
        return choice;
    }

    /// <summary>Returns random factors for the volume and the pitch.</summary>
    public (double Volume, double Pitch) Vary() =>
        (Math.Pow(10, dice.Between(-MaxDecibels, MaxDecibels) / 20), Math.Pow(2, dice.Between(-MaxCents, MaxCents) / 1200));
}
