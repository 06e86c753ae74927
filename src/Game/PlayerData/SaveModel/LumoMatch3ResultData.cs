namespace Dornapel.Game.PlayerData;

/// <summary>The end of one play, as it is saved.</summary>
public sealed record LumoMatch3ResultData(int isWin, int resultLevel, int remaningMoves, int totalMoves) : SerializableData;
