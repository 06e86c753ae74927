namespace Dornapel.Game.PlayerData;

/// <summary>A change in how much the player has of one kind. For an unlimited kind, the new amount is the minutes added.</summary>
public readonly record struct DataAmountChangeArgs<T>(T ItemType, int NewAmount, int PreviousAmount);
