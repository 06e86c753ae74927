using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>One blow at one square.</summary>
/// <param name="Pos">The square that is hit.</param>
/// <param name="Source">What kind of blow it is.</param>
/// <param name="SourceId">
/// Tells the effects apart that hit, for blocks that count each of them once. All with <see cref="NoId"/> count as one.
/// </param>
/// <param name="SourceDrop">The drop behind the blow, for kinds that ask for a colour.</param>
public readonly record struct Hit(
    MyBoardItemSquarePosition Pos, TriggeredSourceType Source, int SourceId = Hit.NoId, DropItemType SourceDrop = DropItemType.None)
{
    public const int NoId = -1;

    public bool IsFrom(HitSources sources) => ((int)sources & (1 << (int)Source)) != 0;
}
