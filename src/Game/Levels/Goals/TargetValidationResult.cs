namespace Dornapel.Game.Levels;

/// <param name="Result">Whether nothing is missing.</param>
/// <param name="Message">What is missing, for the level's designer.</param>
public readonly record struct TargetValidationResult(bool Result, string Message);
