using System.Globalization;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Reports the player's progress, stuck boards and the steps of advertisements.</summary>
public sealed partial class PlayEvents(GameRoot game, AnalyticsService service)
{
    public const string Start = "Start";
    public const string Fail = "Fail";
    public const string Complete = "Complete";

    private const string LevelType = "A";

    private static readonly (string Type, string Kind)[] TaskKinds = [(Start, "Started"), (Complete, "Completed")];
    private static readonly (string Type, string Kind)[] Kinds = [.. TaskKinds, (Fail, "Failed")];

    /// <summary>
    /// Whether reports are left out, because testers would distort the statistics. A build whose version has four numbers is made for
    /// trying out the reports, and writes them.
    /// </summary>
    private bool IsSilent => game.Options.IsTester && game.Options.Version.Count('.') < 3;

    public void ProgressionEvent(string type, int level) =>
        Progression(Array.Find(Kinds, kind => type == kind.Type).Kind, $"LevelType_{LevelType}", $"Level_{level:D2}");

    /// <summary>Reports a task as started or completed. A task can't fail.</summary>
    /// <param name="type">A text that contains <see cref="Start"/> or <see cref="Complete"/>, such as TaskStart.</param>
    public void ProgressionTaskEvent(string type, int taskNo) => Progression(KindIn(type, TaskKinds), "Default", $"Task_{taskNo:D4}");

    public void LevelIssueEvent(int level, string stuckReason) =>
        Custom("IssueLevel", [new("Level", level.ToString(CultureInfo.InvariantCulture)), new("StuckReason", stuckReason)]);

    public void TaskEvent(IEnumerable<KeyValuePair<string, string>> parameters) => Custom("Task", parameters);

    /// <summary>Reports a task at home twice: as a task, and as progress.</summary>
    /// <param name="type"><see cref="Start"/> or <see cref="Complete"/>.</param>
    public void TaskEvent(string type, int area, string mode, int taskNo)
    {
        TaskEvent([new("areano", $"{area}"), new("CharType", mode), new("taskno", $"{taskNo}"), new(type.ToLowerInvariant(), "1")]);
        ProgressionTaskEvent(type, taskNo);
    }

    public void WatchAdEvent(IEnumerable<KeyValuePair<string, string>> parameters) => Custom("WatchAds", parameters);

    /// <param name="adButton">The placement of the advertisement.</param>
    public void WatchAdEvent(AdType adType, AdResultType adResult, string adButton) => WatchAdEvent(
    [
        new("AdType", NameOf(adType)),
        new("AdResult", $"{adResult}"),
        new("AdButton", $"{NameOf(adType)[0]}_{adButton}"),
        new("ISTester", game.Options.IsTester ? "1" : "0"),
    ]);

    /// <summary>Reports an advertisement that was shown. Testers write this report too.</summary>
    public void WatchAdTrackEvent(AdType adType, string adButton, string adId, AdProvider provider) => service.LogEvent(
        "AdTracking",
        [new("placementType", NameOf(adType)), new("adLocation", adButton), new("AdID", adId), new("adProvider", $"{provider}")]);

    private static string NameOf(AdType adType) => adType == AdType.RewardedVideo ? "Reward" : $"{adType}";

    private static string? KindIn(string type, (string Type, string Kind)[] kinds) =>
        Array.Find(kinds, kind => type.Contains(kind.Type, StringComparison.Ordinal)).Kind;

    private void Progression(string? kind, string environment, string stage)
    {
        if (kind is null) return;
        Custom("Progression", [new("kind", kind), new("environment", environment), new("stage", stage), new("value", "1")]);
    }

    private void Custom(string name, IEnumerable<KeyValuePair<string, string>> parameters)
    {
        if (!IsSilent) service.LogEvent(name, parameters);
    }
}
