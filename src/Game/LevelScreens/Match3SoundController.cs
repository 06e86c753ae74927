using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Plays the music of a level, and the sounds that no clip plays.</summary>
/// <param name="clock">A clock that runs in real time, however fast the play goes.</param>
public sealed class Match3SoundController(AudioController audio, Clock clock)
{
    /// <summary>While true, the music waits for new moves.</summary>
    private bool isOutOfMoves;

    /// <param name="number">The number of the level, which decides its music.</param>
    /// <param name="tries">The number of times the player has failed this level.</param>
    public void Listen(MyCandyLevelMaster play, int number = 1, int tries = 0)
    {
        isOutOfMoves = false;
        audio.Plan.EnterLevel(number, tries);
        play.Areas.SlideBegins += () => audio.Play("BoardPass");
        play.Level.Events.Matched += new Match3MusicController(audio, clock).PlayMatchSound;
        play.State.StepChanged += Follow;
        play.State.Failing += OnOutOfMoves;
        play.Moves.Landed += OnOutOfMovePurchase;
        // The jingle of a lost level must not play over the next music.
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
            case PlayStep.Tour or PlayStep.Offers or PlayStep.Playing when !isOutOfMoves:
                PlayGameMusic();
                break;
            case PlayStep.Stuck:
                audio.StopSong();
                break;
            case PlayStep.GoalsMet:
                OnLevelSuccess();
                audio.Play("levelcompleteCharacterClap");
                break;
            case PlayStep.GoalsComplete:
                OnWinning();
                break;
            case PlayStep.Won:
                audio.StopSound("LevelCompleteSpk");
                break;
            case PlayStep.Lost:
                audio.StopSong();
                audio.Play("LevelFailedSpk");
                break;
        }
    }

    private void PlayGameMusic()
    {
        audio.SetMusic(MusicName.GameMusic);
        audio.PlaySong();
    }

    private void OnOutOfMoves()
    {
        isOutOfMoves = true;
        audio.StopSong();
    }

    private void OnOutOfMovePurchase()
    {
        if (isOutOfMoves) PlayGameMusic();
        isOutOfMoves = false;
    }

    private void OnWinning() => audio.Play("LevelCompleteSpk");

    /// <summary>Stops the music when the last goal is met.</summary>
    private void OnLevelSuccess()
    {
        // Never heard, because the next screen chooses its own music.
        audio.SetMusic(MusicName.WinnigSound);
        audio.StopSong();
    }
}
