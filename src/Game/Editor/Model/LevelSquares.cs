using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Shorthands for reading an edited level, whose squares are always listed row by row.</summary>
public static class LevelSquares
{
    extension(CandyLevelData level)
    {
        public bool Contains(Square at) =>
            at.SquareCol >= 0 && at.SquareCol < level.boardWidth && at.SquareRow >= 0 && at.SquareRow < level.boardHeight;

        /// <summary>The square at a position. Null at a hole, and outside the board.</summary>
        public MyBoardItemSquareData? SquareAt(Square at) =>
            level.Contains(at) && level.squaresItem[level.GetBlockDataIndex(at)] is { squareType: SquareEnum.Base } square ? square : null;

        public int GetBlockDataIndex(Square at) => at.SquareRow * level.boardWidth + at.SquareCol;

        /// <summary>All belt portal ends that belong to a pair.</summary>
        public List<TransporterObstaclePortalData> GetAllFinalPortals() =>
            level.transporterObstaclePortals.FindAll(end => level.transporterObstaclePortals.Count(other => other.index == end.index) > 1);

        /// <summary>The number of columns up to the last one that has a square; 6 for a board without any.</summary>
        public int GetDataWidth() => level.BaseSquares.Select(square => square.x + 1).DefaultIfEmpty(6).Max();

        public int GetDataHeight() => level.BaseSquares.Select(square => square.y + 1).DefaultIfEmpty(6).Max();

        public IEnumerable<MyBoardItemSquareData> BaseSquares => level.squaresItem.Where(square => square.squareType == SquareEnum.Base);
    }

    extension(MyBoardItemSquareData square)
    {
        public Square Pos => new(square.x, square.y);

        public DropItemType Drop
        {
            get => square.dropItemData?.dropType ?? DropItemType.None;
            set => square.dropItemData = new() { dropType = value };
        }

        // Most squares have no obstacle, so they get by without an iterator.
        public IEnumerable<ObstacleItemType> Obstacles =>
            square.obstaclesItemData.Count == 0 ? [] : square.obstaclesItemData.Select(obstacle => obstacle.obstacleType);

        /// <summary>Whether an obstacle fills the square, so that it needs no sweet.</summary>
        public bool HasClosedObstacle => LevelSheetReader.HasClosedObstacle(square);

        public bool HasBelt => square.Obstacles.Any(type => type.CheckIsTransporterObstacle());
    }

    extension(MyCandyPortalData portal)
    {
        /// <summary>The square of the portal's entry. Null while the entry is still to be set.</summary>
        public Square? Entry => portal.inX < 0 ? null : new(portal.inX, portal.inY);

        public Square? Exit => portal.outX < 0 ? null : new(portal.outX, portal.outY);
    }

    extension(CandySpawnPatternTypeData pattern)
    {
        public bool IsEmpty => pattern is
        {
            isGenerator: false, isImmediateSpawnAvailable: false, CandyPatterntype: CandySpawnPatternEnumTypes.Loop, patternItems: []
        };

        public string GetShortName() => (pattern.isGenerator ? "G" : "P") + (pattern.isImmediateSpawnAvailable ? "I" : "");
    }
}
