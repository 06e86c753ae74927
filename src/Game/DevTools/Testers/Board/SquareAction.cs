/*
 * Describes as data what each tester's tap does. MyBoardItemSquareDebugActionCompo finds the row
 * by its Mod, removes what Removes says, then creates the Drop and the Obstacle; a row with a
 * Booster goes to the play's boosters instead, and its other values aren't applied.
 * EditorMatch3DebugTool builds the buttons from the same rows: the first 30 fill the lower sheet
 * and the rest appear on the More tab, so moving a row can move its button to the other sheet.
 */
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Mod = Dornapel.Game.DevTools.Match3DebugActionMod;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.DevTools;

/// <summary>An action of a tester's tap: what it removes first, and what it then adds or uses.</summary>
public sealed record SquareAction(Mod Mod, SquareAction.Removal Removes = SquareAction.Removal.Nothing)
{
    public enum Removal
    {
        Nothing,
        Everything,

        /// <summary>Removes everything from a square with an obstacle, and nothing from any other square.</summary>
        EverythingIfObstacle,
        /// <summary>
        /// Takes only the sweet from a square with an obstacle, and leaves the obstacle. A square
        /// without an obstacle is cleared as with Everything.
        /// </summary>
        TheSweet,
    }

    /// <summary>
    /// RandomDropColor is not created as it stands: it is replaced by the next of six colours,
    /// counted separately for each square, so repeated taps on one square go through them in turn.
    /// </summary>
    public DropItemType Drop { get; init; }

    public ObstacleItemType Obstacle { get; init; }

    public Match3BoosterType Booster { get; init; }

    /// <summary>
    /// A picture set by the row wins, then the booster, the sweet and last the obstacle. PinkFruit
    /// has both a sweet and an obstacle, so it shows the sweet. A row with none of these, such as
    /// Swap, must set its own.
    /// </summary>
    public string Picture
    {
        get => field ?? (Booster != Match3BoosterType.None ? $"rewards/{Booster}"
            : Drop != DropItemType.None ? $"drops/{Drop}"
            : Match3BoardItemSpriteHandler.GetBoardCandyObstacleItemSprite(Obstacle));
        init;
    }

    /// <summary>The rotation of the picture, in degrees.</summary>
    public float Turn { get; init; }

    /// <summary>The direction in which the picture is moved in its cell, because a rope lies along one side.</summary>
    public Vector2 Side { get; init; }

    /// <summary>All actions, in the order of their buttons.</summary>
    public static IReadOnlyList<SquareAction> All { get; } =
    [
        new(Mod.Swap) { Picture = "editor/IconSwap" },
        new(Mod.EraseAll, Removal.Everything) { Picture = "editor/IconEraser" },
        new(Mod.EraseDrop, Removal.TheSweet) { Picture = "editor/IconRemove" },
        new(Mod.Mallet) { Booster = Match3BoosterType.TapBreaker },
        new(Mod.MagicWand) { Booster = Match3BoosterType.PowerGlove },
        new(Mod.Bomb) { Booster = Match3BoosterType.GasBurst },
        Sweet(Mod.RocketH, DropItemType.RocketHorizontal),
        Sweet(Mod.RocketV, DropItemType.RocketVertical) with { Picture = "drops/RocketHorizontal", Turn = 90 },
        Sweet(Mod.Propeller, DropItemType.Propeller),
        Sweet(Mod.MultiColorBooster, DropItemType.MultiColorBooster),
        Sweet(Mod.MultiColorBoosterDrop, DropItemType.RandomDropColor) with { Picture = "editor/IconColours" },
        Over(Mod.Obstacle, SimpleBox4),
        Over(Mod.IceLayer, IceObstacleLayer2),
        Over(Mod.CrossRope, CrossRope2),
        Over(Mod.WaterMelon, WaterMelon3),
        Alone(Mod.SunFlowerDouble, SunFlower1),
        Alone(Mod.SunFlowerSingle, SunFlower3),
        Over(Mod.PinkJelly, PinkJelly6),
        Sweet(Mod.PinkFruit, DropItemType.PinkFruit) with { Obstacle = PinkJelly1 },
        Alone(Mod.HoneyBee, HoneyBee2),
        Alone(Mod.WhiteCream, WhiteCream2),
        Alone(Mod.YellowCream, YellowCream2),
        Rope(Mod.BreakableRopeLeft, BreakableRopeLeft, -1, 0),
        Rope(Mod.BreakableRopeRight, BreakableRopeRight, 1, 0),
        Rope(Mod.BreakableRopeBottom, BreakableRopeDown, 0, 1),
        Rope(Mod.BreakableRopeUp, BreakableRopeUp, 0, -1),
        Alone(Mod.JamCups, YellowJelly1), // The action has kept its old name.
        new(Mod.BackCarpet) { Obstacle = BackCarpet },
        Alone(Mod.Ribbon, Ribbon4),
        Alone(Mod.Tshirt, Tshirt2),
        new(Mod.CrossBooster) { Booster = Match3BoosterType.CrossCutter },
        Alone(Mod.MoneyBank, MoneyBankObstacle),
        Alone(Mod.BalanceChest, ChestObstacle1),
        Rope(Mod.RopeLeft, RopeLeft, -1, 0),
        Rope(Mod.RopeRight, RopeRight, 1, 0),
        Rope(Mod.RopeBottom, RopeDown, 0, 1),
        Rope(Mod.RopeUp, RopeUp, 0, -1),
    ];

    /// <summary>
    /// Clears the square first, so the new sweet takes the place of whatever was there.
    /// </summary>
    private static SquareAction Sweet(Mod mod, DropItemType drop) => new(mod, Removal.Everything) { Drop = drop };

    /// <summary>
    /// For obstacles that can share a square with a sweet. Ice on a plain sweet removes nothing
    /// first, but on a square with a box, the box and its contents go before the ice is added.
    /// </summary>
    private static SquareAction Over(Mod mod, ObstacleItemType type) => new(mod, Removal.EverythingIfObstacle) { Obstacle = type };

    /// <summary>
    /// For obstacles that get the square to themselves: even a plain sweet is removed first.
    /// </summary>
    private static SquareAction Alone(Mod mod, ObstacleItemType type) => new(mod, Removal.Everything) { Obstacle = type };

    /// <summary>
    /// Removes nothing, so a rope joins what is on the square. A rope on the left has x = -1 and y
    /// = 0: its picture is turned by 90 degrees and, as the cell multiplies Side by 15, moved 15 to
    /// the left. With x = 0 it isn't turned, and a positive y moves it down.
    /// </summary>
    private static SquareAction Rope(Mod mod, ObstacleItemType type, int x, int y) =>
        new(mod) { Obstacle = type, Side = new(x, y), Turn = x == 0 ? 0 : 90 };
}
