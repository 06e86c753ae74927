/*
 * Identifies the rows of SquareAction.All, which are looked up with First, so a value without a
 * row there throws when it is applied.
 */
namespace Dornapel.Game.DevTools;

/// <summary>The action that a tester's next tap applies to a square.</summary>
public enum Match3DebugActionMod
{
    /// <summary>
    /// Swap must stay first: as the default value, it is the choice before any is made.
    /// </summary>
    Swap, Mallet, MagicWand, Bomb, RocketH, RocketV, Propeller, MultiColorBooster, MultiColorBoosterDrop, Obstacle,
    IceLayer, CrossRope, WaterMelon, SunFlowerDouble, SunFlowerSingle, PinkJelly, PinkFruit, HoneyBee, WhiteCream, YellowCream,
    MoneyBank, BreakableRopeLeft, BreakableRopeRight, BreakableRopeBottom, BreakableRopeUp, JamCups, BackCarpet, Ribbon,
    BalanceChest, Tshirt, EraseAll, EraseDrop, CrossBooster, RopeLeft, RopeRight, RopeBottom, RopeUp,
}
