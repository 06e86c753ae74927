namespace Dornapel.Game.App;

/// <summary>A button in the testers' panel. Its words are for testers and are not translated.</summary>
/// <param name="Group">The heading that it stands under: the feature's name.</param>
public sealed record TesterAction(string Group, string Name, Action Run);
