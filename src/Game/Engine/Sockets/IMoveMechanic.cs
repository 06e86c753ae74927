namespace Dornapel.Game.Engine;

/// <summary>Something on the board that acts once a move.</summary>
public interface IMoveMechanic
{
    void RegisterMove();
}
