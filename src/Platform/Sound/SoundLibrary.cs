using System.Collections.Concurrent;
using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The sounds of a folder. A name is that of a file, <c>Name.ogg</c>, unless <c>aliases.txt</c> has a line for it:
/// <c>Name = File</c>, or <c>Name = File|File</c> for several files that take turns. Options may follow: <c>-6 dB</c> plays it softer,
/// <c>0.2 s</c> is the shortest time between two plays, and <c>varies</c> makes each play a little different.
/// </summary>
public sealed class SoundLibrary
{
    /// <summary>At most this many sounds stay unpacked, which takes about two megabytes.</summary>
    private const int MaxUnpacked = 40;

    private static readonly SoundOptions DefaultOptions = new(Volume: 1, Gap: 0.1);

    private readonly string folder;
    private readonly Log log;
    private readonly Dictionary<string, string[]> aliases = [];
    private readonly Dictionary<string, SoundOptions> options = [];
    private readonly ConcurrentDictionary<string, Sound> sounds = new();
    private readonly ConcurrentQueue<Sound> unpacked = [];

    public SoundLibrary(string folder, Log log)
    {
        this.folder = folder;
        this.log = log;
        var list = Path.Combine(folder, "aliases.txt");
        if (!File.Exists(list)) return;
        foreach (var line in File.ReadLines(list))
        {
            if (line.StartsWith('#')) continue;
            if (line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries) is not [var name, var file, .. var words]) continue;
            aliases[name] = file.Split('|');
            if (words.Length == 0) continue;
            if (ReadOptions(words) is { } ownOptions) options[name] = ownOptions;
            else log.Warn($"{list}: \"{line}\" is not clear. Write it as {name} = {file} -6 dB 0.2 s varies.");
        }
    }

    /// <summary>The names in the list of aliases.</summary>
    public IEnumerable<string> Names => aliases.Keys;

    public Sound this[string name] => FromFile(FilesOf(name)[0]);

    public SoundOptions OptionsOf(string name) => options.GetValueOrDefault(name, DefaultOptions);

    /// <summary>Every sound that the name can stand for.</summary>
    public IReadOnlyList<Sound> AllOf(string name) => [.. FilesOf(name).Select(FromFile)];

    /// <summary>Whether the name has a line in the list of aliases, or a file. The files of an alias may still be missing.</summary>
    public bool Knows(string name) => aliases.ContainsKey(name) || Has(name);

    public bool Has(string name) => FilesOf(name).All(file => File.Exists(Path.Combine(folder, $"{file}.ogg")));

    /// <summary>
    /// Unpacks a sound early. The first unpacking takes longer than later ones, and would delay the sound of the first click.
    /// </summary>
    public void WarmUp(string name) => this[name].Unpack();

    /// <summary>Returns null if the options can't be read.</summary>
    private static SoundOptions? ReadOptions(string[] words)
    {
        const string varies = "varies";
        var read = DefaultOptions with { Varies = words.Contains(varies) };
        foreach (var pair in words.Where(word => word != varies).Chunk(2))
        {
            if (pair is not [var text, var unit] || !double.TryParse(text, CultureInfo.InvariantCulture, out var number)) return null;
            if (unit == "dB") read = read with { Volume = Math.Pow(10, number / 20) };
            else if (unit == "s") read = read with { Gap = number };
            else return null;
        }
        return read;
    }

    private string[] FilesOf(string name) => aliases.GetValueOrDefault(name) ?? [name];

    private Sound FromFile(string file) =>
        sounds.GetOrAdd(file, _ => new(file, Path.Combine(folder, $"{file}.ogg"), log, CountUnpacked));

    /// <summary>Called for each sound that is unpacked. If there are too many, the oldest drops its samples.</summary>
    private void CountUnpacked(Sound sound)
    {
        unpacked.Enqueue(sound);
        if (unpacked.Count > MaxUnpacked && unpacked.TryDequeue(out var oldest)) oldest.Forget();
    }
}
