namespace Dornapel.Game.Events.Competitive;

/// <summary>A row of a table that a made-up rival can fill.</summary>
public interface IBotData
{
    /// <summary>Nine digits for a rival.</summary>
    string UserID { get; set; }

    string DisplayName { get; set; }

    int Avtar { get; set; }

    int Frame { get; set; }

    int StartScore { get; set; }

    int ReachScore { get; set; }

    /// <summary>The seconds that a rival needs for a level; 0 for the player.</summary>
    int LevelTime { get; set; }

    int Gain => (int)Math.Clamp((long)ReachScore - StartScore, 0, Math.Max(0, ReachScore));
}
