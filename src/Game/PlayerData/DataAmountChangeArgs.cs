namespace Dornapel.Game.PlayerData;

/// <summary>The player has more or less of something. For an unlimited kind the new amount is the minutes added.</summary>
public readonly record struct DataAmountChangeArgs<T>(T ItemType, int NewAmount, int PreviousAmount);
