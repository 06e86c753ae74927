namespace Dornapel.Game.Levels.Data;

// What a designer does with a record.
public partial class CandyLevelData
{
    private string name = "";

    /// <summary>The file that it was read from; empty for one that was made in memory.</summary>
    public string GetNameOfThisLevel() => name;

    internal void Name(string file) => name = file;

    /// <summary>Whether the lesson is given to players who have come to this level.</summary>
    public bool GivesLessonAt(int number) => tutorialMaxLevelNumber == 0 || number < tutorialMaxLevelNumber;

    /// <summary>After the size has changed: gives the squares their places anew, row by row.</summary>
    public void ModifyBoardDataAccordingToGridWidthAndGridHeight()
    {
        foreach (var (index, square) in squaresItem.Take(boardWidth * boardHeight).Index())
            (square.y, square.x) = Math.DivRem(index, boardWidth);
    }
}
