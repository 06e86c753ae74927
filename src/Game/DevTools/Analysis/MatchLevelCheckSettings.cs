using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>What is played to learn about a level, and how often.</summary>
public sealed record MatchLevelCheckSettings(CandyLevelData Level, int LevelNo)
{
    public CandyLevelTypeEnum LevelType { get; init; } = CandyLevelTypeEnum.MainUser;

    public AIAgentKind Agent { get; init; } = AIAgentKind.SemiProfessional;

    public int AIautoPlayRepeatAmount { get; init; } = 1;

    /// <summary>The seed of the first play; each further one takes the next.</summary>
    public ulong Seed { get; init; } = 1;

    /// <summary>The moves of each play; 0: the level's own.</summary>
    public int MaximumMoves { get; init; }

    /// <summary>Stands in the report and in its file's name; null: the robot's name does.</summary>
    public string? labeledWith { get; init; }

    /// <summary>Where its report goes, inside the folder of the testers or of the editor.</summary>
    public string CreatedreportFolder { get; init; } = "reports";

    /// <summary>The speed of a run that is watched. Unwatched, robots play as fast as the machine can.</summary>
    public float timeScale { get; init; } = 3;

    public string Label => labeledWith ?? $"{Agent}";

    /// <summary>The names of the columns of the row that <see cref="ToString"/> writes.</summary>
    public static string GetHeader() => "Label;No;Type;TimeScale;Repeat;MaxMoves;";

    public override string ToString() =>
        FormattableString.Invariant(
            $"{Label.Replace(';', ',')};{LevelNo};{LevelType};{timeScale};{AIautoPlayRepeatAmount};{MaximumMoves};");
}
