using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>Passes each move on to the freezers of the area in play.</summary>
public sealed class IceFreezerBlockManager(Level level) : IMoveMechanic
{
    public void RegisterMove()
    {
        foreach (var freezer in level.Blocks.All.OfType<IceFreezerBlockModel>())
            if (level.Board.ValidatePosition(freezer.MainPosition)) freezer.RegisterMove();
    }
}
