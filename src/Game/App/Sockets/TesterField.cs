namespace Dornapel.Game.App;

/// <summary>A row of the testers' panel that does something with a typed number. Its words are not translated.</summary>
/// <param name="Verb">Stands on its button.</param>
/// <param name="Run">Says what has come of it; null when nothing has, because its event is not running.</param>
public sealed record TesterField(string Name, string Icon, string Verb, Func<int, string?> Run)
{
    /// <summary>What a text that is no number counts as. Without it, such a text is refused.</summary>
    public int? Otherwise { get; init; }
}
