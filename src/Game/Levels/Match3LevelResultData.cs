/*
 * Carries how one play ended together with its move counts, and renders them as one line of text.
 */
namespace Dornapel.Game.Levels;

public readonly partial record struct Match3LevelResultData(
    LevelResultType LevelResult, int MovesRemaining, int TotalLevelMoves, int ResultLevel)
{
    public override string ToString() =>
        $"LevelResult : {LevelResult}, MovesRemaining : {MovesRemaining}, TotalLevelMoves : {TotalLevelMoves}, resultLevel :{ResultLevel}";
}
