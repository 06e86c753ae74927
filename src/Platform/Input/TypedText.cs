namespace Dornapel.Platform.Input;

/// <summary>
/// Text from the keyboard. While <paramref name="IsComposing"/>, it is a suggestion that the next text replaces, as for accents, Chinese or
/// Japanese. It is shown underlined, with the cursor after <paramref name="Cursor"/> characters. An empty text removes the suggestion.
/// </summary>
public readonly record struct TypedText(string Text, bool IsComposing = false, int Cursor = 0);
