using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Social.Data;

/// <summary>Signals about single teams, for the rows that show them.</summary>
public sealed class LeaderBoardTeamDelegates(Log log)
{
    public Signal<TeamDetail> onAddTeam { get; } = new(log);
    public Signal<TeamDetail> onUpdateTeam { get; } = new(log);
    public Signal<TeamDetail> onRemoveTeam { get; } = new(log);
}
