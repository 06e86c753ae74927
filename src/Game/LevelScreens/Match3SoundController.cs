using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>What the board lets be heard: no sound twice within a blink, and matches that climb the scale while they follow each other.</summary>
/// <param name="play">Plays an effect by its name.</param>
/// <param name="clock">Runs like the clock on the wall, however fast the play goes.</param>
public sealed class Match3SoundController(Action<string> play, Clock clock)
{
    private const double DelayBetween = 0.1;
    private const double MatchComboCooldown = 2;
    private const int MatchSounds = 8;

    private readonly Dictionary<string, double> lastPlayed = [];
    private double lastMatchTime = double.NegativeInfinity;
    private int matchComboCounter;

    public void Listen(Level level)
    {
        level.Events.Sounded += PlaySound;
        level.Events.Matched += _ => PlayMatchSound();
    }

    public void PlaySound(string name)
    {
        if (lastPlayed.TryGetValue(name, out var last) && clock.Now - last <= DelayBetween) return;
        lastPlayed[name] = clock.Now;
        play(name);
    }

    public void PlayMatchSound()
    {
        matchComboCounter = clock.Now - lastMatchTime > MatchComboCooldown ? 1 : Math.Min(matchComboCounter + 1, MatchSounds);
        lastMatchTime = clock.Now;
        PlaySound($"Match{matchComboCounter}");
    }
}
