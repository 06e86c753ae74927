namespace Dornapel.Game.App;

/// <summary>A heading with its questions. Each text is either a key in the table of texts, or the text itself.</summary>
public sealed record FAQTopic(string Heading, IReadOnlyList<(string Question, string Answer)> Questions);
