namespace Dornapel.Game.DevTools.Checks;

/// <summary>A fault in the assets.</summary>
/// <param name="Text">A line with the file, the place in it, what is wrong, and how to mend it.</param>
/// <param name="MissingName">The name of the picture, text or sound that doesn't exist, if that is the fault.</param>
public sealed record Fault(string Text, string? MissingName = null)
{
    public static implicit operator Fault(string text) => new(text);

    public static Fault MissingPicture(string place, string name) =>
        new($"{place}: there is no picture art/{name}.svg. Draw it, or name another.", name);

    public static Fault MissingSound(string place, string name) =>
        new($"{place}: there is no sound sounds/{name}.ogg. Add it, or name another.", name);

    public static Fault MissingText(string place, string key) =>
        new($"{place}: there is no text \"{key}\" in texts/English.json. Write it, or name another.", key);

    public Fault In(string folder) => this with { Text = $"{folder}/{Text}" };

    public override string ToString() => Text;
}
