namespace Dornapel.Game.Engine;

/// <summary>Something on the board that acts after each move.</summary>
public interface IMoveMechanic
{
    void RegisterMove();
}
