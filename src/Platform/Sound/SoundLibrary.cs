using System.Collections.Concurrent;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The sounds of one folder by name: <c>Name.ogg</c>, or another file that <c>aliases.txt</c> gives the name
/// (a line reads <c>Name = File</c>).
/// </summary>
public sealed class SoundLibrary
{
    private readonly string folder;
    private readonly Log log;
    private readonly Dictionary<string, string> aliases = [];
    private readonly ConcurrentDictionary<string, Sound> sounds = new();

    public SoundLibrary(string folder, Log log)
    {
        this.folder = folder;
        this.log = log;
        var list = Path.Combine(folder, "aliases.txt");
        if (!File.Exists(list)) return;
        foreach (var line in File.ReadLines(list))
            if (!line.StartsWith('#') && line.Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var file]) aliases[name] = file;
    }

    /// <summary>The names that stand in the list of aliases.</summary>
    public IEnumerable<string> Names => aliases.Keys;

    public Sound this[string name] => FromFile(aliases.GetValueOrDefault(name, name));

    public bool Has(string name) => File.Exists(Path.Combine(folder, $"{aliases.GetValueOrDefault(name, name)}.ogg"));

    /// <summary>Unpacks the effects one after another, so that even the first press of a button is heard at once.</summary>
    public void ReadAhead() => Task.Run(() =>
    {
        const int longestEffect = 100_000;
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles("*.ogg"))
            if (file.Length < longestEffect) _ = FromFile(Path.GetFileNameWithoutExtension(file.Name)).Seconds;
    });

    private Sound FromFile(string file) => sounds.GetOrAdd(file, _ => Sound.Load(file, Path.Combine(folder, $"{file}.ogg"), log));
}
