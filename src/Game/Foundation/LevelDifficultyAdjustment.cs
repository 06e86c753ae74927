namespace Dornapel.Game.Foundation;

/// <summary>How much easier or harder one play of a level is than designed.</summary>
public readonly record struct LevelDifficultyAdjustment(bool isEasyMode, bool isHardMode, int hardnessFactor);
