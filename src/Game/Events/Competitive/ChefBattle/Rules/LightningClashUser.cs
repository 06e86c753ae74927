/*
 * Stores one duellist's profile and scores; the controller recomputes ReachScore whenever it reads
 * the duel, for the rival from LevelTime.
 */
namespace Dornapel.Game.Events.Competitive;

/// <summary>One side of a stored duel.</summary>
public sealed class LightningClashUser : IBotData
{
    public string UserID { get; set; } = "";
    public string DisplayName { get; set; } = "";
    public int Avtar { get; set; }
    public int Frame { get; set; }
    public int StartScore { get; set; }
    public int ReachScore { get; set; }
    public int Rank { get; set; }
    public int LevelTime { get; set; }
}
