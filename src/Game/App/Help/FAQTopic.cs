namespace Dornapel.Game.App;

/// <summary>A heading with its questions. Each text is a key of the table of texts, or finished words.</summary>
public sealed record FAQTopic(string Heading, IReadOnlyList<(string Question, string Answer)> Questions);
