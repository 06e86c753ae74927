using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>One level of the library.</summary>
/// <param name="Draft">Null if the level doesn't exist or can't be read.</param>
/// <param name="Fault">The reason why the level can't be read; otherwise empty.</param>
public sealed record LibraryEntry(int Number, LevelDraft? Draft, string Fault = "")
{
    public static LibraryEntry Read(LevelFiles files, int number)
    {
        try
        {
            return new(number, files.Open(new(number)));
        }
        catch (Exception fault) when (fault is BrokenLevelException or IOException)
        {
            return new(number, null, fault.Message.Split('\n')[0]);
        }
    }

    /// <summary>The shape of the level's board, by which the library can be filtered.</summary>
    public ShapeType ScreenShotShapeType
    {
        get
        {
            if (Draft is null) return ShapeType.None;
            var level = Draft.Level;
            var hasSeveralAreas = level.multiBoardBase.Count > 1;
            if (hasSeveralAreas) return ShapeType.ShapeType4;
            var isRectangle = level.BaseSquares.Count() == level.squaresItem.Count;
            if (isRectangle) return ShapeType.ShapeType1;
            var hasHoles = level.BaseSquares.GroupBy(square => square.x).Any(HasGap);
            return hasHoles ? ShapeType.ShapeType3 : ShapeType.ShapeType2;
        }
    }

    private static bool HasGap(IEnumerable<MyBoardItemSquareData> column) => column.Last().y - column.First().y >= column.Count();
}
