using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>What a play lets be heard beside the sounds of its clips: its music, and its matches.</summary>
/// <param name="clock">Runs like the clock on the wall, however fast the play goes.</param>
public sealed class Match3SoundController(AudioController audio, Clock clock)
{
    /// <param name="number">The level, which has its own music.</param>
    /// <param name="tries">How often the player has failed there.</param>
    public void Listen(MyCandyLevelMaster play, int number = 1, int tries = 0)
    {
        audio.Plan.EnterLevel(number, tries);
        play.Areas.SlideBegins += () => audio.Play("BoardPass");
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
                Sing(MusicName.GameMusic);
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
                Sing(MusicName.GameMusic, jingle: 1.2);
                break;
            case PlayStep.Won:
                OnLevelSuccess();
                break;
            case PlayStep.Lost:
                audio.Play("LevelFailedSpk");
                Sing(MusicName.MainTheme, jingle: 4.5);
                break;
            case PlayStep.Stuck:
                Sing(MusicName.MainTheme);
                break;
        }
    }

    /// <param name="jingle">Seconds that belong to a jingle, if there is one to be heard.</param>
    private void Sing(MusicName music, double jingle = 0)
    {
        audio.SetMusic(music);
        audio.PlaySong(audio.IsFxEnabled ? jingle : 0);
    }

    private void OnOutOfMoves() => audio.StopSong();

    private void OnWinning() => audio.Play("LevelCompleteSpk");

    private void OnLevelSuccess()
    {
        audio.StopSound("LevelCompleteSpk");
        Sing(MusicName.MainTheme, jingle: 2);
    }
}
