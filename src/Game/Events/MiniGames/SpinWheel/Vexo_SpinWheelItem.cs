namespace Dornapel.Game.Events.MiniGames;

/// <param name="ItemName">The key of its text.</param>
/// <param name="Probabilty">The chance in percent, minus one, that the slot is taken when the draw reaches it. A slot with a negative
/// number is never taken.</param>
public sealed record Vexo_SpinWheelItem(SpinWheelItemType SpinWheelItemType, int ItemAmount, string ItemName, int Probabilty);
