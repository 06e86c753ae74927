namespace Dornapel.Platform.Input;

/// <summary>
/// Text from the keyboard. While <paramref name="IsComposing"/> it is a proposal that the next text replaces (accents, Chinese,
/// Japanese…), shown underlined with the cursor after <paramref name="Cursor"/> characters; an empty one takes the proposal back.
/// </summary>
public readonly record struct TypedText(string Text, bool IsComposing = false, int Cursor = 0);
