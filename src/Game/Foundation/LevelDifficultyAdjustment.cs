namespace Dornapel.Game.Foundation;

/// <summary>How much easier or harder than drawn one play of a level is.</summary>
public readonly record struct LevelDifficultyAdjustment(bool isEasyMode, bool isHardMode, int hardnessFactor);
