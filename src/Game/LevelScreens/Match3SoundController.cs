using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>What a play lets be heard beside the sounds of its clips: its music, and matches that climb the scale while they follow each other.</summary>
/// <param name="clock">Runs like the clock on the wall, however fast the play goes.</param>
public sealed class Match3SoundController(AudioController audio, Clock clock)
{
    private const double MatchComboCooldown = 2;
    private const int MatchSounds = 8;

    private double lastMatchTime = double.NegativeInfinity;
    private int matchComboCounter;

    public void Listen(MyCandyLevelMaster play)
    {
        play.Level.Events.Matched += PlayMatchSound;
        play.State.StepChanged += Follow;
    }

    /// <param name="makes">The special sweet that the match makes, if any.</param>
    public void PlayMatchSound(DropItemType makes)
    {
        if (makes != DropItemType.None)
        {
            audio.Play("Merge");
            return;
        }
        matchComboCounter = clock.Now - lastMatchTime > MatchComboCooldown ? 1 : Math.Min(matchComboCounter + 1, MatchSounds);
        lastMatchTime = clock.Now;
        audio.Play($"Match{matchComboCounter}");
    }

    private void Follow(PlayStep step)
    {
        switch (step)
        {
            case PlayStep.Goals:
                audio.StopSong();
                audio.StopSound("LevelFailedSpk");
                audio.Play("LevelGoal");
                break;
            case PlayStep.Offers or PlayStep.Playing:
                audio.SetMusic("GamePlayMusic");
                break;
            case PlayStep.OutOfMoves:
                audio.StopSong();
                break;
            case PlayStep.GoalsMet:
                audio.StopSong();
                audio.Play("levelcompleteCharacterClap");
                break;
            case PlayStep.GoalsComplete:
                audio.Play("LevelCompleteSpk");
                break;
            case PlayStep.Bonus:
                audio.SetMusic("GamePlayMusic", wait: 1.2);
                break;
            case PlayStep.Won:
                audio.StopSound("LevelCompleteSpk");
                audio.SetMusic("MainTheme", wait: 2);
                break;
            case PlayStep.Lost:
                audio.Play("LevelFailedSpk");
                audio.SetMusic("MainTheme", wait: 4.5);
                break;
            case PlayStep.Stuck:
                audio.SetMusic("MainTheme");
                break;
        }
    }
}
