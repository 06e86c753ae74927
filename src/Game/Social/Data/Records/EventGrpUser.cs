namespace Dornapel.Game.Social.Data;

/// <summary>A player in an event's group, as the events store it.</summary>
public sealed record EventGrpUser(string UserID, int ReachLevel, int StartLvl, int LvlGrp, int Score, int Rank, int LevelTime);
