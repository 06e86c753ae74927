namespace Dornapel.Game.Events.Competitive;

/// <summary>The player or a made-up rival.</summary>
public interface IBotData
{
    /// <summary>A rival's id has nine digits.</summary>
    string UserID { get; set; }

    string DisplayName { get; set; }

    int Avtar { get; set; }

    int Frame { get; set; }

    int StartScore { get; set; }

    int ReachScore { get; set; }

    /// <summary>The seconds that a rival needs for a level, or 0 for the player.</summary>
    int LevelTime { get; set; }

    /// <summary>The points since the start of the contest. Never negative, even if the scores in a save are invalid.</summary>
    int Gain => (int)Math.Clamp((long)ReachScore - StartScore, 0, Math.Max(0, ReachScore));
}
