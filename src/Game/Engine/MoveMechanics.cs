namespace Dornapel.Game.Engine;

/// <summary>All that acts once a move, in its order.</summary>
public sealed class MoveMechanics
{
    private readonly List<(MoveTurn Turn, IMoveMechanic Mechanic)> mechanics = [];

    public void Add(MoveTurn turn, IMoveMechanic mechanic)
    {
        var place = mechanics.FindIndex(entry => entry.Turn > turn);
        mechanics.Insert(place < 0 ? mechanics.Count : place, (turn, mechanic));
    }

    public void RegisterMove()
    {
        foreach (var (_, mechanic) in mechanics.ToList()) mechanic.RegisterMove();
    }
}
