using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Engine;

/// <summary>The shapes that match, and the special sweet that each of them makes. The first one that fits counts.</summary>
public static class Match3BoardItemTemplates
{
    /// <summary>
    /// The shapes, in the order in which they are tried. Each begins with its priority. The comments name the long line of the shape, as in
    /// "5 up", and then the squares beside it. Hints try the shapes in their own order, which is counted separately for
    /// <see cref="PrimitiveTemplates"/> and <see cref="ComplexTemplates"/>.
    /// </summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> AllTemplates =
    [
        new(60, MultiColorBooster, hintOrder: 1, (0, 0), (0, 1), (0, 2), (0, -1), (0, -2), (-1, 0), (-2, 0)), // 5 up, 2 left of (0,0)
        new(60, MultiColorBooster, hintOrder: 2, (0, 0), (-1, 0), (-2, 0), (1, 0), (2, 0), (0, 1), (0, 2)), // 5 across, 2 above (0,0)
        new(60, MultiColorBooster, hintOrder: 3, (0, 0), (-1, 0), (-2, 0), (1, 0), (2, 0), (0, -1), (0, -2)), // 5 across, 2 below (0,0)
        new(60, MultiColorBooster, hintOrder: 4, (0, 0), (0, 1), (0, 2), (0, -1), (0, -2), (1, 0), (2, 0)), // 5 up, 2 right of (0,0)
        new(50, MultiColorBooster, hintOrder: 6, (0, 2), (0, 1), (0, 0), (0, -1), (0, -2)), // 5 up
        new(50, MultiColorBooster, hintOrder: 5, (-2, 0), (-1, 0), (0, 0), (1, 0), (2, 0)), // 5 across
        new(45, Bomb, hintOrder: 12, (0, 0), (0, -1), (0, -2), (0, 1), (1, 0), (2, 0)), // 4 up from (0,-2), 2 right of (0,0)
        new(45, Bomb, hintOrder: 10, (0, 0), (0, 1), (0, 2), (0, -1), (1, 0), (2, 0)), // 4 up from (0,-1), 2 right of (0,0)
        new(45, Bomb, hintOrder: 9, (0, 0), (0, -1), (0, -2), (1, 0), (-1, 0), (2, 0)), // 4 across from (-1,0), 2 below (0,0)
        new(45, Bomb, hintOrder: 8, (0, 0), (0, 1), (0, 2), (-1, 0), (1, 0), (-2, 0)), // 4 across from (-2,0), 2 above (0,0)
        new(45, Bomb, hintOrder: 11, (0, 0), (0, 1), (0, 2), (0, -1), (-1, 0), (-2, 0)), // 4 up from (0,-1), 2 left of (0,0)
        new(45, Bomb, hintOrder: 13, (0, 0), (0, -1), (0, -2), (0, 1), (-1, 0), (-2, 0)), // 4 up from (0,-2), 2 left of (0,0)
        new(45, Bomb, hintOrder: 7, (0, 0), (0, 1), (0, 2), (-1, 0), (1, 0), (2, 0)), // 4 across from (-1,0), 2 above (0,0)
        new(45, Bomb, hintOrder: 14, (0, 0), (0, -1), (0, -2), (-1, 0), (1, 0), (-2, 0)), // 4 across from (-2,0), 2 below (0,0)
        new(40, Bomb, hintOrder: 17, (0, 0), (0, 1), (0, -1), (1, 0), (2, 0)), // T: 3 up, 2 right of (0,0)
        new(40, Bomb, hintOrder: 16, (0, 0), (0, 1), (0, -1), (-1, 0), (-2, 0)), // T: 3 up, 2 left of (0,0)
        new(40, Bomb, hintOrder: 18, (0, 0), (-1, 0), (1, 0), (0, 1), (0, 2)), // T: 3 across, 2 above (0,0)
        new(40, Bomb, hintOrder: 15, (0, 0), (-1, 0), (1, 0), (0, -1), (0, -2)), // T: 3 across, 2 below (0,0)
        new(30, Bomb, hintOrder: 19, (0, 0), (0, -1), (0, -2), (-1, 0), (-2, 0)), // L: corner (0,0), arms down and left
        new(30, Bomb, hintOrder: 20, (0, 0), (0, 1), (0, 2), (-1, 0), (-2, 0)), // L: corner (0,0), arms up and left
        new(30, Bomb, hintOrder: 21, (0, 0), (0, 1), (0, 2), (1, 0), (2, 0)), // L: corner (0,0), arms up and right
        new(30, Bomb, hintOrder: 22, (0, 0), (0, -1), (0, -2), (1, 0), (2, 0)), // L: corner (0,0), arms down and right
        // A rocket flies at right angles to its match.
        new(20, RocketVertical, hintOrder: 24, (-1, 0), (0, 0), (1, 0), (2, 0)), // 4 across
        new(20, RocketHorizontal, hintOrder: 23, (0, -1), (0, 0), (0, 1), (0, 2)), // 4 up
        new(15, Propeller, hintOrder: 29, (0, 0), (1, 0), (2, 1), (1, 1), (0, 1)), // 2x2 square and (2,1)
        new(15, Propeller, hintOrder: 30, (0, 0), (1, 0), (-1, 1), (1, 1), (0, 1)), // 2x2 square and (-1,1)
        new(15, Propeller, hintOrder: 28, (0, 0), (1, 0), (0, 2), (1, 1), (0, 1)), // 2x2 square and (0,2)
        new(15, Propeller, hintOrder: 27, (0, 0), (1, 0), (1, 2), (1, 1), (0, 1)), // 2x2 square and (1,2)
        new(15, Propeller, hintOrder: 32, (0, 0), (1, 0), (-1, 0), (1, 1), (0, 1)), // 2x2 square and (-1,0)
        new(15, Propeller, hintOrder: 25, (0, 0), (1, 0), (1, -1), (1, 1), (0, 1)), // 2x2 square and (1,-1)
        new(15, Propeller, hintOrder: 31, (0, 0), (1, 0), (2, 0), (1, 1), (0, 1)), // 2x2 square and (2,0)
        new(15, Propeller, hintOrder: 26, (0, 0), (1, 0), (0, -1), (1, 1), (0, 1)), // 2x2 square and (0,-1)
        new(10, Propeller, hintOrder: 1, (0, 0), (1, 0), (1, 1), (0, 1)), // 2x2 square
        new(0, None, hintOrder: 3, (0, 0), (1, 0), (2, 0)), // 3 across
        new(0, None, hintOrder: 2, (0, 0), (0, 1), (0, 2)), // 3 up
    ];

    /// <summary>Three in a row and the square of four.</summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> PrimitiveTemplates = InHintOrder(template => template.Priority <= 10);

    /// <summary>The larger shapes.</summary>
    public static readonly IReadOnlyList<Match3BoardItemTemplate> ComplexTemplates = InHintOrder(template => template.Priority > 10);

    private static List<Match3BoardItemTemplate> InHintOrder(Func<Match3BoardItemTemplate, bool> belongs) =>
        [.. AllTemplates.Where(belongs).OrderBy(template => template.HintOrder)];
}
