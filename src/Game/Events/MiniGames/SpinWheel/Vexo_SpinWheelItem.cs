namespace Dornapel.Game.Events.MiniGames;

/// <param name="ItemName">The key of its text.</param>
/// <param name="Probabilty">When the pick comes to this slot, its chance in percent is one more than this. Below 0 it is never
/// taken.</param>
public sealed record Vexo_SpinWheelItem(SpinWheelItemType SpinWheelItemType, int ItemAmount, string ItemName, int Probabilty);
