using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Engine;

/// <summary>The shapes that match, and the special sweet that each of them makes. The first one that fits counts.</summary>
public static class Match3BoardItemTemplates
{
    /// <summary>
    /// The shapes, in the order in which they are tried. Each begins with its priority. The comments name the shape's line, as in "5 up",
    /// and
    /// its arm.
    /// </summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> AllTemplates =
    [
        new(60, MultiColorBooster, place: 1, (0, 0), (0, 1), (0, 2), (0, -1), (0, -2), (-1, 0), (-2, 0)), // 5 up, 2 left of (0,0)
        new(60, MultiColorBooster, place: 2, (0, 0), (-1, 0), (-2, 0), (1, 0), (2, 0), (0, 1), (0, 2)), // 5 across, 2 above (0,0)
        new(60, MultiColorBooster, place: 3, (0, 0), (-1, 0), (-2, 0), (1, 0), (2, 0), (0, -1), (0, -2)), // 5 across, 2 below (0,0)
        new(60, MultiColorBooster, place: 4, (0, 0), (0, 1), (0, 2), (0, -1), (0, -2), (1, 0), (2, 0)), // 5 up, 2 right of (0,0)
        new(50, MultiColorBooster, place: 6, (0, 2), (0, 1), (0, 0), (0, -1), (0, -2)), // 5 up
        new(50, MultiColorBooster, place: 5, (-2, 0), (-1, 0), (0, 0), (1, 0), (2, 0)), // 5 across
        new(45, Bomb, place: 12, (0, 0), (0, -1), (0, -2), (0, 1), (1, 0), (2, 0)), // 4 up from (0,-2), 2 right of (0,0)
        new(45, Bomb, place: 10, (0, 0), (0, 1), (0, 2), (0, -1), (1, 0), (2, 0)), // 4 up from (0,-1), 2 right of (0,0)
        new(45, Bomb, place: 9, (0, 0), (0, -1), (0, -2), (1, 0), (-1, 0), (2, 0)), // 4 across from (-1,0), 2 below (0,0)
        new(45, Bomb, place: 8, (0, 0), (0, 1), (0, 2), (-1, 0), (1, 0), (-2, 0)), // 4 across from (-2,0), 2 above (0,0)
        new(45, Bomb, place: 11, (0, 0), (0, 1), (0, 2), (0, -1), (-1, 0), (-2, 0)), // 4 up from (0,-1), 2 left of (0,0)
        new(45, Bomb, place: 13, (0, 0), (0, -1), (0, -2), (0, 1), (-1, 0), (-2, 0)), // 4 up from (0,-2), 2 left of (0,0)
        new(45, Bomb, place: 7, (0, 0), (0, 1), (0, 2), (-1, 0), (1, 0), (2, 0)), // 4 across from (-1,0), 2 above (0,0)
        new(45, Bomb, place: 14, (0, 0), (0, -1), (0, -2), (-1, 0), (1, 0), (-2, 0)), // 4 across from (-2,0), 2 below (0,0)
        new(40, Bomb, place: 17, (0, 0), (0, 1), (0, -1), (1, 0), (2, 0)), // T: 3 up, 2 right of (0,0)
        new(40, Bomb, place: 16, (0, 0), (0, 1), (0, -1), (-1, 0), (-2, 0)), // T: 3 up, 2 left of (0,0)
        new(40, Bomb, place: 18, (0, 0), (-1, 0), (1, 0), (0, 1), (0, 2)), // T: 3 across, 2 above (0,0)
        new(40, Bomb, place: 15, (0, 0), (-1, 0), (1, 0), (0, -1), (0, -2)), // T: 3 across, 2 below (0,0)
        new(30, Bomb, place: 19, (0, 0), (0, -1), (0, -2), (-1, 0), (-2, 0)), // L: corner (0,0), arms down and left
        new(30, Bomb, place: 20, (0, 0), (0, 1), (0, 2), (-1, 0), (-2, 0)), // L: corner (0,0), arms up and left
        new(30, Bomb, place: 21, (0, 0), (0, 1), (0, 2), (1, 0), (2, 0)), // L: corner (0,0), arms up and right
        new(30, Bomb, place: 22, (0, 0), (0, -1), (0, -2), (1, 0), (2, 0)), // L: corner (0,0), arms down and right
        new(20, RocketVertical, place: 24, (-1, 0), (0, 0), (1, 0), (2, 0)), // 4 across
        new(20, RocketHorizontal, place: 23, (0, -1), (0, 0), (0, 1), (0, 2)), // 4 up
        new(15, Propeller, place: 29, (0, 0), (1, 0), (2, 1), (1, 1), (0, 1)), // 2x2 square and (2,1)
        new(15, Propeller, place: 30, (0, 0), (1, 0), (-1, 1), (1, 1), (0, 1)), // 2x2 square and (-1,1)
        new(15, Propeller, place: 28, (0, 0), (1, 0), (0, 2), (1, 1), (0, 1)), // 2x2 square and (0,2)
        new(15, Propeller, place: 27, (0, 0), (1, 0), (1, 2), (1, 1), (0, 1)), // 2x2 square and (1,2)
        new(15, Propeller, place: 32, (0, 0), (1, 0), (-1, 0), (1, 1), (0, 1)), // 2x2 square and (-1,0)
        new(15, Propeller, place: 25, (0, 0), (1, 0), (1, -1), (1, 1), (0, 1)), // 2x2 square and (1,-1)
        new(15, Propeller, place: 31, (0, 0), (1, 0), (2, 0), (1, 1), (0, 1)), // 2x2 square and (2,0)
        new(15, Propeller, place: 26, (0, 0), (1, 0), (0, -1), (1, 1), (0, 1)), // 2x2 square and (0,-1)
        new(10, Propeller, place: 1, (0, 0), (1, 0), (1, 1), (0, 1)), // 2x2 square
        new(0, None, place: 3, (0, 0), (1, 0), (2, 0)), // 3 across
        new(0, None, place: 2, (0, 0), (0, 1), (0, 2)), // 3 up
    ];

    /// <summary>Three in a row and the square of four.</summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> PrimitiveTemplates = InPlace(template => template.Priority <= 10);

    /// <summary>The larger shapes.</summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> ComplexTemplates = InPlace(template => template.Priority > 10);

    private static List<Match3BoardItemTemplate> InPlace(Func<Match3BoardItemTemplate, bool> belongs) =>
        [.. AllTemplates.Where(belongs).OrderBy(template => template.Place)];
}
