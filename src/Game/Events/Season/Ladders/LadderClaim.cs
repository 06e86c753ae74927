using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The rewards that one step has paid.</summary>
/// <param name="GrandPrize">Null unless the last step was claimed.</param>
public sealed record LadderClaim(Granted Reward, Granted? GrandPrize);
