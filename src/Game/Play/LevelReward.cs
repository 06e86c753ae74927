namespace Dornapel.Game.Play;

/// <summary>The reward for a win.</summary>
public readonly record struct LevelReward(int Stars, int Coins);
