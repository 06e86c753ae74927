using Dornapel.Game.Board;

namespace Dornapel.Game.Play;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial record CandyLevelOutOfMovesOffersInfo
{
    /// <summary>The special sweets as goals, for their icons.</summary>
    public IReadOnlyList<Match3TargetItemEnum> ToTargetItemList() =>
    [
        .. Enumerable.Repeat(Match3TargetItemEnum.MultiColorBooster, MagicBowlBoosterCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Propeller, PropellerCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Rocket, TwinKnifeCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Bomb, TNTCount),
    ];
}
