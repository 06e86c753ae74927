using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>What one step has paid.</summary>
/// <param name="GrandPrize">Only with the last step.</param>
public sealed record LadderClaim(Granted Reward, Granted? GrandPrize);
