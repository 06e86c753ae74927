using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The rewards that one step has paid.</summary>
/// <param name="GrandPrize">Null unless it was the last step.</param>
public sealed record LadderClaim(Granted Reward, Granted? GrandPrize);
