using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The ice on the ground and what lies in it. It takes the hits that nothing above it took.</summary>
public interface IHiddenPieces
{
    TriggeredCandyResultEnum DecreaseIceDurability(Hit hit);
}
