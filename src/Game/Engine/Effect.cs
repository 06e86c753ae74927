using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Something that is on the board for a moment only: a flying rocket, a blast, a collected sweet on its way.</summary>
public class Effect(int guid, string name, (double X, double Y) place) : BoardItem(guid)
{
    public override string Name => name;

    /// <summary>Where it stands, in squares.</summary>
    public (double X, double Y) Place { get; } = place;

    /// <summary>How it travels from there, if it does.</summary>
    public Motion? Motion { get; init; }

    /// <summary>Degrees by which its picture is turned: at 0 it looks to the right.</summary>
    public double Direction { get; init; }

    /// <summary>The drop whose colour or picture it shows.</summary>
    public DropItemType Look { get; init; }
}
