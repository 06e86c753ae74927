namespace Dornapel.Game.Levels;

/// <param name="Result">True if no fault was found.</param>
/// <param name="Message">The faults, for the level's designer.</param>
public readonly record struct TargetValidationResult(bool Result, string Message);
