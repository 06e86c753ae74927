using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Levels;

/// <summary>The end of one play.</summary>
public readonly record struct Match3LevelResultData(LevelResultType LevelResult, int MovesRemaining, int TotalLevelMoves, int ResultLevel)
{
    public static Match3LevelResultData Of(LumoMatch3ResultData saved) =>
        new((LevelResultType)saved.isWin, saved.remaningMoves, saved.totalMoves, saved.resultLevel);

    public LumoMatch3ResultData ToSaved() => new((int)LevelResult, ResultLevel, MovesRemaining, TotalLevelMoves);

    public override string ToString() =>
        $"LevelResult : {LevelResult}, MovesRemaining : {MovesRemaining}, TotalLevelMoves : {TotalLevelMoves}, resultLevel :{ResultLevel}";
}
