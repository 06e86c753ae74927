using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The battles of one period in the player's cloud record, with dates in ticks.</summary>
public sealed partial class Vexo_ChefBattleClasses
{
    public long EventStartDate { get; set; }

    /// <summary>0 if no match has started.</summary>
    public long MatchStartDate { get; set; }

    public int TotalScore { get; set; }
    public string Current_UserId { get; set; } = "";
    public int CurrentScore { get; set; }

    /// <summary>Empty if the opponent is made up.</summary>
    public string Opponent_UserId { get; set; } = "";

    public int OpponentStartScore { get; set; }
    public int StartedMatchNumber { get; set; }
    public string botName { get; set; } = "";
    public int botProfilePic { get; set; }
    public int botProfileFrame { get; set; }
    public float botScoreIncreasePerMinute { get; set; }
    public int botIndex { get; set; }
    public int botRandomSeed { get; set; }

    /// <summary>Returns null if the text is invalid.</summary>
    public static Vexo_ChefBattleClasses? GetLightningClashPrefs_FromJson(string text)
    {
        var record = JsonForms.Plain.Read<Vexo_ChefBattleClasses>(text);
        return record is not null && IsDate(record.EventStartDate) && IsDate(record.MatchStartDate) ? record : null;

        // The year 9999 is excluded, so that a match's length can be added to any date.
        static bool IsDate(long ticks) => ticks >= 0 && ticks < DateTime.MaxValue.AddYears(-1).Ticks;
    }

    public string ConvertToJson() => JsonForms.Plain.Write(this);
}
