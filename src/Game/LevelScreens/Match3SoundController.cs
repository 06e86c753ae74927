using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>What a play lets be heard beside the sounds of its clips: its music, and its matches.</summary>
/// <param name="clock">Runs like the clock on the wall, however fast the play goes.</param>
public sealed class Match3SoundController(AudioController audio, Clock clock)
{
    public void Listen(MyCandyLevelMaster play)
    {
        play.Level.Events.Matched += new Match3MusicController(audio, clock).PlayMatchSound;
        play.State.StepChanged += Follow;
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
