using Dornapel.Game.Foundation;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The figures of the statistics.</summary>
public sealed record StatisticsData : IFigures
{
    public static string File => "statistics.json";

    /// <summary>Of each of the two files. The one before it is kept too.</summary>
    public int LargestFileInKB { get; init; } = 512;

    /// <summary>The kinds of player, the most devoted first. They are numbered from 1.</summary>
    public IReadOnlyList<GamePlayerValueTypeDataClass> gamePlayerValueTypeDataClasses { get; init; } = [];

    /// <summary>Of so many levels the last results are kept.</summary>
    public int collectDataForLevels { get; init; } = 10;

    /// <summary>For trying things out: the days in a row are counted as if it were so many minutes later.</summary>
    public int addMinutesTST { get; init; }

    /// <summary>Whether the purchases of a tester count.</summary>
    public bool allowOnTestDevice { get; init; }

    /// <summary>Whether the running totals of advertisements are reported, as some networks wish.</summary>
    public bool ReportsAdTotals { get; init; }

    public IEnumerable<string> Faults()
    {
        if (LargestFileInKB is < 1 or > 100_000) yield return "LargestFileInKB must be from 1 to 100000.";
        if (collectDataForLevels < 1) yield return "collectDataForLevels must be 1 or more.";
    }
}
