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
        // Who leaves a lost level at once would hear the jingle through the next music.
        play.Level.Life.AtEnd(() => audio.StopSound("LevelFailedSpk"));
    }

    private void Follow(PlayStep step)
    {
        switch (step)
        {
            case PlayStep.Goals:
                audio.StopSong();
                audio.Play("LevelGoal");
                break;
            case PlayStep.Offers or PlayStep.Playing:
                audio.SetMusic("GamePlayMusic");
                break;
            case PlayStep.OutOfMoves:
                OnOutOfMoves();
                break;
            case PlayStep.GoalsMet:
                audio.StopSong();
                audio.Play("levelcompleteCharacterClap");
                break;
            case PlayStep.GoalsComplete:
                OnWinning();
                break;
            case PlayStep.Bonus:
                audio.SetMusic("GamePlayMusic", wait: 1.2);
                break;
            case PlayStep.Won:
                OnLevelSuccess();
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

    private void OnOutOfMoves() => audio.StopSong();

    private void OnWinning() => audio.Play("LevelCompleteSpk");

    private void OnLevelSuccess()
    {
        audio.StopSound("LevelCompleteSpk");
        audio.SetMusic("MainTheme", wait: 2);
    }
}
