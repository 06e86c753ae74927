namespace Dornapel.Game.App;

/// <summary>Chooses the piece of music, and the bar where it starts.</summary>
/// <param name="now">The player's local time.</param>
public sealed class MusicPlan(Func<DateTime> now)
{
    private const int EveningBegins = 18;
    private const int EveningEnds = 6;

    private const int BeatsInBar = 4;

    /// <summary>The number of bars in each part of a piece.</summary>
    private const int BarsInPart = 8;

    /// <summary>The number of parts at which a level's music may start: the first ones of the piece.</summary>
    private const int StartingParts = 4;

    /// <summary>The pieces that levels use in turn. The tempo is in beats per minute.</summary>
    private static readonly (string Piece, double Tempo)[] LevelPieces =
        [("GamePlayMusic", 96), ("GamePlayMusicLazy", 84), ("GamePlayMusicBusy", 124)];

    private (string Piece, double From) levelMusic = (LevelPieces[0].Piece, 0);

    /// <summary>
    /// Chooses a level's music. Each attempt starts one part later in the piece, so that the player doesn't always hear the same opening.
    /// </summary>
    /// <param name="number">The number of the level, from 1.</param>
    /// <param name="tries">The number of times that the player has failed the level.</param>
    public void EnterLevel(int number, int tries)
    {
        var levelsBefore = Math.Max(0, number - 1);
        var (piece, tempo) = LevelPieces[levelsBefore % LevelPieces.Length];
        var firstBar = (levelsBefore + tries) % StartingParts * BarsInPart;
        levelMusic = (piece, firstBar * BeatsInBar * 60 / tempo);
    }

    /// <summary>The piece, and the position where it starts, in seconds.</summary>
    public (string Piece, double From) this[MusicName music] => music switch
    {
        MusicName.MainTheme when now().Hour is >= EveningBegins or < EveningEnds => ("MainThemeEvening", 0),
        MusicName.MainTheme => ("MainTheme", 0),
        _ => levelMusic,
    };
}
