namespace Dornapel.Game.App;

/// <summary>A button in the testers' panel. Its words are for testers and are not translated.</summary>
/// <param name="Group">The heading that it stands under: the feature's name.</param>
public sealed record TesterAction(string Group, string Name, Action Run)
{
    /// <summary>The group of what makes an event forget all that it has stored. Its actions are tiles with an <see cref="Icon"/>.</summary>
    public const string Clearing = "Clear what is stored";

    /// <summary>The group of what the game itself never opens. The panel makes way for it.</summary>
    public const string Screens = "Screens";

    public string? Icon { get; init; }
}
