using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>The settings of a run that plays one level many times.</summary>
public sealed record MatchLevelCheckSettings(CandyLevelData Level, int LevelNo)
{
    public CandyLevelTypeEnum LevelType { get; init; } = CandyLevelTypeEnum.MainUser;

    public AIAgentKind Agent { get; init; } = AIAgentKind.SemiProfessional;

    /// <summary>The number of plays.</summary>
    public int AIautoPlayRepeatAmount { get; init; } = 1;

    /// <summary>The seed of the first play. Each later play takes the next number.</summary>
    public ulong Seed { get; init; } = 1;

    /// <summary>The number of moves in each play, or 0 for the level's own.</summary>
    public int MaximumMoves { get; init; }

    /// <summary>The name of the run in the report and its file name. Null takes the robot's name.</summary>
    public string? labeledWith { get; init; }

    /// <summary>The folder of the report, inside the testers' or the editor's folder.</summary>
    public string CreatedreportFolder { get; init; } = "reports";

    /// <summary>The speed of a run on the screen. Without a screen, robots play as fast as the device can.</summary>
    public float timeScale { get; init; } = 3;

    public string Label => labeledWith ?? $"{Agent}";

    /// <summary>The header for the row that <see cref="ToString"/> writes.</summary>
    public static string GetHeader() => "Label;No;Type;TimeScale;Repeat;MaxMoves;";

    public override string ToString() =>
        FormattableString.Invariant(
            $"{Label.Replace(';', ',')};{LevelNo};{LevelType};{timeScale};{AIautoPlayRepeatAmount};{MaximumMoves};");
}
