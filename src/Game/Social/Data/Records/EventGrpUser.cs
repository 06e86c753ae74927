namespace Dornapel.Game.Social.Data;

/// <summary>A player's entry in the stored group of an event.</summary>
public sealed record EventGrpUser(string UserID, int ReachLevel, int StartLvl, int LvlGrp, int Score, int Rank, int LevelTime);
