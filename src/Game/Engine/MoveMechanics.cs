namespace Dornapel.Game.Engine;

/// <summary>Everything that acts after each move, in the order of <see cref="MoveTurn"/>.</summary>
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
