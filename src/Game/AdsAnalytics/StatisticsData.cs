using Dornapel.Game.Foundation;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The figures of the statistics.</summary>
public sealed record StatisticsData : IFigures
{
    public static string File => "statistics.json";

    /// <summary>The maximum size of each of the two files of reports. A full file is kept until the next one is full.</summary>
    public int LargestFileInKB { get; init; } = 512;

    /// <summary>The kinds of player, the most devoted first. They are numbered from 1.</summary>
    public IReadOnlyList<GamePlayerValueTypeDataClass> gamePlayerValueTypeDataClasses { get; init; } = [];

    /// <summary>The number of levels whose results are kept.</summary>
    public int collectDataForLevels { get; init; } = 10;

    /// <summary>For testers: the minutes added to the current time when consecutive days are counted.</summary>
    public int addMinutesTST { get; init; }

    /// <summary>Whether testers' purchases are reported.</summary>
    public bool allowOnTestDevice { get; init; }

    /// <summary>Whether the running totals of advertisements are reported, which some networks want.</summary>
    public bool ReportsAdTotals { get; init; }

    public IEnumerable<string> Faults()
    {
        if (LargestFileInKB is < 1 or > 100_000) yield return "LargestFileInKB must be from 1 to 100000.";
        if (collectDataForLevels < 1) yield return "collectDataForLevels must be 1 or more.";
    }
}
