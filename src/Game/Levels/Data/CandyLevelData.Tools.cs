namespace Dornapel.Game.Levels.Data;

// Members that are not stored.
public partial class CandyLevelData
{
    private string name = "";

    /// <summary>The file that the level was read from; empty if it was made in memory.</summary>
    public string GetNameOfThisLevel() => name;

    internal void SetName(string file) => name = file;

    /// <summary>Whether a player at the level with this number gets the lesson. A maximum of 0 means that all players get it.</summary>
    public bool GivesLessonAt(int number) => tutorialMaxLevelNumber == 0 || number < tutorialMaxLevelNumber;

    /// <summary>Gives the squares new places, row by row, after the size has changed.</summary>
    public void ModifyBoardDataAccordingToGridWidthAndGridHeight()
    {
        foreach (var (index, square) in squaresItem.Take(boardWidth * boardHeight).Index())
            (square.y, square.x) = Math.DivRem(index, boardWidth);
    }
}
