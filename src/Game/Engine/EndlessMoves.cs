/*
 * Keeps the number of moves left constant, however many are made.
 */
namespace Dornapel.Game.Engine;

internal sealed class EndlessMoves : IMoves
{
    /// <summary>
    /// Adding to this overflows an int.
    /// </summary>
    public int Left => int.MaxValue;

    public void TriggerMove() { }
}
