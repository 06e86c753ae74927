namespace Dornapel.Game.Events.MiniGames;

/// <param name="ItemName">The key of the text that names the item.</param>
/// <param name="Probabilty">The draw tries the slots in turn. A slot wins if a random number from 0 to 99 is at most this.</param>
public sealed record Vexo_SpinWheelItem(SpinWheelItemType SpinWheelItemType, int ItemAmount, string ItemName, int Probabilty);
