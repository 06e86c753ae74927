using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Social.Data;

/// <summary>Signals about single players, for the rows that show them.</summary>
public sealed class LeaderBoardUserDelegates(Log log)
{
    public Signal<LBUserDetail> onAddUser { get; } = new(log);
    public Signal<LBUserDetail> onUpdateUser { get; } = new(log);
    public Signal<LBUserDetail> onRemoveUser { get; } = new(log);
}
