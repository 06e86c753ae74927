/*
 * Never uses up moves, but each move still runs the registered mechanics.
 */
namespace Dornapel.Game.Engine;

internal sealed class UnlimitedMoves(MoveMechanics mechanics) : IMoves
{
    public int GetRemainingMoves => int.MaxValue;

    public void TriggerMove() => mechanics.RegisterMove();

    public void MakeFirstMoveActions() { }
}
