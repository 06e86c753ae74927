namespace Dornapel.Game.Engine;

/// <summary>Everything that acts after each move, in the order of <see cref="MoveOrder"/>.</summary>
public sealed class MoveMechanics
{
    private readonly List<(MoveOrder Turn, IMoveMechanic Mechanic)> mechanics = [];

    public void Add(MoveOrder turn, IMoveMechanic mechanic)
    {
        var index = mechanics.FindIndex(entry => entry.Turn > turn);
        if (index < 0) index = mechanics.Count;
        mechanics.Insert(index, (turn, mechanic));
    }

    public void RegisterMove()
    {
        foreach (var (_, mechanic) in mechanics.ToList()) mechanic.RegisterMove();
    }
}
