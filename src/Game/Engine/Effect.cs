using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Something that is on the board only for a moment: a flying rocket, a blast, a collected sweet on its way.</summary>
public class Effect(int guid, string name, (double X, double Y) place) : BoardItem(guid)
{
    public override string Name => name;

    /// <summary>The position in squares.</summary>
    public (double X, double Y) Place { get; } = place;

    /// <summary>The flight from <see cref="Place"/>, if the effect moves.</summary>
    public Motion? Motion { get; init; }

    /// <summary>The rotation of the picture in degrees. At 0 it points to the right.</summary>
    public double Direction { get; init; }

    /// <summary>The drop whose colour or picture it shows.</summary>
    public DropItemType Look { get; init; }
}
