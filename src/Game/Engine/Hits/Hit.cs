using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A hit on one square.</summary>
/// <param name="SourceId">Identifies the effect behind the hit, for blocks that count each effect only once. All hits with
/// <see cref="NoId"/> count as one effect.</param>
/// <param name="SourceDrop">The drop behind the hit, for blocks that depend on its colour.</param>
public readonly record struct Hit(
    MyBoardItemSquarePosition Pos, TriggeredSourceType Source, int SourceId = Hit.NoId, DropItemType SourceDrop = DropItemType.None)
{
    public const int NoId = -1;

    /// <summary>Whether the hit comes from one of these sources.</summary>
    public bool IsFrom(HitSources sources) => ((int)sources & (1 << (int)Source)) != 0;
}
