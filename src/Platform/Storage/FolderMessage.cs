namespace Dornapel.Platform.Storage;

/// <summary>A message to the player about their data.</summary>
/// <param name="Sentence">In English, with {0} for the value. This sentence is also the key of its translations.</param>
public sealed record FolderMessage(string Sentence, string Value = "")
{
    public override string ToString() => Sentence.Replace("{0}", Value, StringComparison.Ordinal);
}
