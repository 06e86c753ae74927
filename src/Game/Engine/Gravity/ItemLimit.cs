namespace Dornapel.Game.Engine;

/// <summary>How many of a kind spawners may make.</summary>
/// <param name="BoardLimit">The most on the board at once.</param>
/// <param name="LevelLimit">The most in one play; below 0 there is no limit.</param>
/// <param name="ImmediateProbability">The chance, out of a hundred, that one comes as soon as there is room.</param>
public readonly record struct ItemLimit(int BoardLimit, int LevelLimit, int ImmediateProbability);
