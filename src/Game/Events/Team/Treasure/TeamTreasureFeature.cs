using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Events.Team;

/// <summary>An event in which a team of ten or more opens jars by winning levels.</summary>
public sealed class TeamTreasureFeature : IFeature
{
    private static readonly TeamEventLook Look = new("Treasure", Vexo_TeamFortuneController.Gem,
    [
        ("goals/LevelWin", "TeamEvent/WinLevels"), (Vexo_TeamFortuneController.Gem, "TeamTreasure/Step2"),
        ("teamevents/TreasureJar3", "TeamTreasure/Step3"),
    ])
    {
        TooFewMembers = "Your team must have at least {0} members to participate in the Team Treasure!",
    };

    /// <summary>The rules of the team treasure. Null if teams, events or the treasure's figures are missing.</summary>
    public Vexo_TeamFortuneController? Treasure { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Find<TeamsFeature>()?.Community is not { } community
            || app.Game.Figures.Read<TeamTreasureData>() is not { } data) return;
        var treasure = new Vexo_TeamFortuneController(events, community.Social, data);
        Treasure = treasure;
        // Each won level brings one gem.
        var gemsForReward = data.MinRequiredLevelForGettingReward;
        var start = new TeamEventStartCheck(community, treasure, Look, check => new Vexo_TeamFortuneMainPopUp(check, treasure),
            face => face with { HelpValues = [("gems", gemsForReward)] });
        // In spite of its name, TestAdd10Score adds 50 gems.
        start.AddTesterAction("Add 50 gems", treasure.TestAdd10Score);
        start.AddTesterField(new("Treasure score", "teamevents/TreasureGem", "Add", AddStars_TeamTreasure));
        app.Sockets.TesterActions.Add(new(TesterAction.Clearing, "Treasure", treasure.ClearDataKey) { Icon = "teamevents/TreasureButton" });

        string? AddStars_TeamTreasure(int gems)
        {
            var before = treasure.LastAddedProgress;
            treasure.IncreaseScore(gems);
            var wereAdded = treasure.LastAddedProgress != before;
            return wereAdded ? $"The treasure has {gems} more" : null;
        }
    }
}
