using Dornapel.Game.Board;

namespace Dornapel.Game.Play;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial record CandyLevelOutOfMovesOffersInfo
{
    /// <summary>The same as goals, for their icons.</summary>
    public IReadOnlyList<Match3TargetItemEnum> ToTargetItemList() =>
    [
        .. Enumerable.Repeat(Match3TargetItemEnum.MultiColorBooster, MagicBowlBoosterCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Propeller, PropellerCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Rocket, TwinKnifeCount),
        .. Enumerable.Repeat(Match3TargetItemEnum.Bomb, TNTCount),
    ];
}
