namespace Dornapel.Game.Engine;

/// <summary>The limits for a kind of item that spawners make.</summary>
/// <param name="Match3BoardItemLimit">The maximum on the board at once.</param>
/// <param name="LevelLimitItem">The maximum in one play, or below 0 for no limit.</param>
/// <param name="ImmediateProbabilityOfItem">The chance in percent that an item of this kind comes as soon as there is room.</param>
public readonly record struct Match3BoardItemLimitAmounts(int Match3BoardItemLimit, int LevelLimitItem, int ImmediateProbabilityOfItem);
