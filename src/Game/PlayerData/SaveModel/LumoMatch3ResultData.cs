namespace Dornapel.Game.PlayerData;

/// <summary>The result of one play, in its stored form.</summary>
public sealed record LumoMatch3ResultData(int isWin, int resultLevel, int remaningMoves, int totalMoves) : SerializableData;
