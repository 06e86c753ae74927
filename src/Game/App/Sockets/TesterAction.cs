namespace Dornapel.Game.App;

/// <summary>A button in the testers' panel. Its texts are not translated.</summary>
/// <param name="Group">The heading above the button, usually the name of the feature.</param>
public sealed record TesterAction(string Group, string Name, Action Run)
{
    /// <summary>The group of actions that clear an event's stored data. They are tiles with an <see cref="Icon"/>.</summary>
    public const string Clearing = "Clear what is stored";

    /// <summary>The group of screens that the game itself never opens. The testers' panel closes before they open.</summary>
    public const string Screens = "Screens";

    public string? Icon { get; init; }
}
