namespace Dornapel.Game.Play;

/// <summary>What winning pays.</summary>
public readonly record struct LevelReward(int Stars, int Coins);
