namespace Dornapel.Game.App;

/// <summary>Which piece plays where, and from which of its bars.</summary>
/// <param name="now">The time of day where the player is.</param>
public sealed class MusicPlan(Func<DateTime> now)
{
    private const int EveningBegins = 18;
    private const int EveningEnds = 6;

    private const int BeatsInBar = 4;

    /// <summary>So many bars make a part of a piece, and a level may begin with any of its first parts.</summary>
    private const int BarsInPart = 8;
    private const int FirstParts = 4;

    /// <summary>Levels take turns with them. The tempo is in beats a minute.</summary>
    private static readonly (string Piece, double Tempo)[] LevelPieces =
        [("GamePlayMusic", 96), ("GamePlayMusicLazy", 84), ("GamePlayMusicBusy", 124)];

    private (string Piece, double From) level = (LevelPieces[0].Piece, 0);

    /// <summary>Each try begins one part further on, so that nobody knows only the openings.</summary>
    /// <param name="number">Counts from 1.</param>
    /// <param name="tries">How often the player has failed there.</param>
    public void EnterLevel(int number, int tries)
    {
        var before = Math.Max(0, number - 1);
        var (piece, tempo) = LevelPieces[before % LevelPieces.Length];
        level = (piece, (before + tries) % FirstParts * BarsInPart * BeatsInBar * 60 / tempo);
    }

    /// <summary>The piece, and the seconds into it.</summary>
    public (string Piece, double From) this[MusicName music] => music switch
    {
        MusicName.MainTheme when now().Hour is >= EveningBegins or < EveningEnds => ("MainThemeEvening", 0),
        MusicName.MainTheme => ("MainTheme", 0),
        _ => level,
    };
}
