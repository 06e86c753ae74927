/*
 * Holds the reward that the jackpot pays, its amount and its picture.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

public sealed record Vexo_SpinWheelJackpotItem(RewardTypes RewardType, int Amount, string JackpotItemSprite);
