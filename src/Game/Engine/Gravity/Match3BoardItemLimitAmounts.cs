namespace Dornapel.Game.Engine;

/// <summary>How many of a kind spawners may make.</summary>
/// <param name="Match3BoardItemLimit">The most on the board at once.</param>
/// <param name="LevelLimitItem">The most in one play; below 0 there is no limit.</param>
/// <param name="ImmediateProbabilityOfItem">The chance, out of a hundred, that one comes as soon as there is room.</param>
public readonly record struct Match3BoardItemLimitAmounts(int Match3BoardItemLimit, int LevelLimitItem, int ImmediateProbabilityOfItem);
