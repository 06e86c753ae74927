using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>One of several things to choose from: its text, and perhaps the name of a picture before it.</summary>
public sealed record Choice(Words Words, string? Icon = null)
{
    public static implicit operator Choice(Words words) => new(words);
}
