namespace Dornapel.Game.App;

/// <summary>A row in the testers' panel with a number to type in. Its texts are not translated.</summary>
/// <param name="Verb">The text on the button.</param>
/// <param name="Run">Returns a message about the result, or null if the event isn't running and nothing has happened.</param>
public sealed record TesterField(string Name, string Icon, string Verb, Func<int, string?> Run)
{
    /// <summary>The value for a text that isn't a number. With null, such a text is refused.</summary>
    public int? DefaultNumber { get; init; }
}
