namespace Dornapel.Game.Events.MiniGames;

/// <param name="ItemName">The key of its words.</param>
/// <param name="Probabilty">When the pick comes to it, it is taken this many times in a hundred, and once more. Below 0: never.</param>
public sealed record Vexo_SpinWheelItem(SpinWheelItemType SpinWheelItemType, int ItemAmount, string ItemName, int Probabilty);
