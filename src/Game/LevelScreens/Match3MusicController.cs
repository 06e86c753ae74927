using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The sounds of matches, which climb the scale while one match follows another.</summary>
/// <param name="clock">A clock that runs in real time, however fast the play goes.</param>
public sealed class Match3MusicController(AudioController audio, Clock clock)
{
    private const double MatchComboCooldown = 2;
    private const int MatchSoundCount = 8;

    private double lastMatchTime = double.NegativeInfinity;
    private int matchComboCounter;

    /// <param name="specialSweet">The special sweet that the match makes, if any.</param>
    public void PlayMatchSound(DropItemType specialSweet)
    {
        var isCombo = clock.Now - lastMatchTime <= MatchComboCooldown;
        matchComboCounter = isCombo ? Math.Min(matchComboCounter + 1, MatchSoundCount) : 1;
        lastMatchTime = clock.Now;
        audio.Play($"Match{matchComboCounter}");
        if (specialSweet != DropItemType.None) PlayMergeSound();
    }

    private void PlayMergeSound() => audio.Play("Merge");
}
