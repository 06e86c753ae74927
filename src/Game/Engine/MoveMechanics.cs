namespace Dornapel.Game.Engine;

/// <summary>Everything that acts after each move, in the order of <see cref="MoveOrder"/>.</summary>
public sealed class MoveMechanics
{
    private readonly List<(MoveOrder Order, IMoveMechanic Mechanic)> mechanics = [];

    public void Add(MoveOrder order, IMoveMechanic mechanic)
    {
        var index = mechanics.FindIndex(entry => entry.Order > order);
        if (index < 0) index = mechanics.Count;
        mechanics.Insert(index, (order, mechanic));
    }

    public void RegisterMove()
    {
        foreach (var (_, mechanic) in mechanics.ToList()) mechanic.RegisterMove();
    }
}
