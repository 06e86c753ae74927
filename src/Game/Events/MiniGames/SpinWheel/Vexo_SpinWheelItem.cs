namespace Dornapel.Game.Events.MiniGames;

/// <param name="ItemName">The key of the text that names the item.</param>
/// <param name="Probabilty">In a draw, each slot in turn rolls a number from 0 to 99. The first to roll at most this number wins.</param>
public sealed record Vexo_SpinWheelItem(SpinWheelItemType SpinWheelItemType, int ItemAmount, string ItemName, int Probabilty);
