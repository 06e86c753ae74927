namespace Dornapel.Platform.Storage;

/// <summary>What the player must be told about his data.</summary>
/// <param name="Sentence">In English, with {0} for the value. It is also the key under which a table of texts has it.</param>
public sealed record FolderMessage(string Sentence, string Value = "")
{
    public override string ToString() => Sentence.Replace("{0}", Value, StringComparison.Ordinal);
}
