using System.Collections.Concurrent;
using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The sounds of one folder by name: <c>Name.ogg</c>, or another file that <c>aliases.txt</c> gives the name. A line there reads
/// <c>Name = File</c>, or <c>Name = File|File</c> for several that take turns. What follows there says how to play it: <c>-6 dB</c>
/// softer, <c>0.2 s</c> from one to the next, <c>varies</c> for a little different each time.
/// </summary>
public sealed class SoundLibrary
{
    /// <summary>So many sounds are kept unpacked, about two megabytes.</summary>
    private const int Kept = 40;

    private static readonly Manner Usual = new(Volume: 1, Gap: 0.1);

    private readonly string folder;
    private readonly Log log;
    private readonly Dictionary<string, string[]> aliases = [];
    private readonly Dictionary<string, Manner> manners = [];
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
            if (line.StartsWith('#')
                || line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries) is not [var name, var file, .. var rest])
                continue;
            aliases[name] = file.Split('|');
            if (rest.Length == 0) continue;
            if (ReadManner(rest) is { } manner) manners[name] = manner;
            else log.Warn($"{list}: \"{line}\" is not clear. Write it as {name} = {file} -6 dB 0.2 s varies.");
        }
    }

    /// <summary>The names that stand in the list of aliases.</summary>
    public IEnumerable<string> Names => aliases.Keys;

    public Sound this[string name] => FromFile(FilesOf(name)[0]);

    public Manner MannerOf(string name) => manners.GetValueOrDefault(name, Usual);

    /// <summary>All that a name may sound like.</summary>
    public IReadOnlyList<Sound> AllOf(string name) => [.. FilesOf(name).Select(FromFile)];

    public bool Has(string name) => FilesOf(name).All(file => File.Exists(Path.Combine(folder, $"{file}.ogg")));

    /// <summary>
    /// The first unpacking is slow, because its code is new. Called early, it lets the first press of a button be heard at once.
    /// </summary>
    public void WarmUp(string name) => this[name].Unpack();

    /// <summary>Null when it can't be understood.</summary>
    private static Manner? ReadManner(string[] words)
    {
        const string varies = "varies";
        var manner = Usual with { Varies = words.Contains(varies) };
        foreach (var pair in words.Where(word => word != varies).Chunk(2))
        {
            if (pair is not [var text, var unit] || !double.TryParse(text, CultureInfo.InvariantCulture, out var number)) return null;
            if (unit == "dB") manner = manner with { Volume = Math.Pow(10, number / 20) };
            else if (unit == "s") manner = manner with { Gap = number };
            else return null;
        }
        return manner;
    }

    private string[] FilesOf(string name) => aliases.GetValueOrDefault(name) ?? [name];

    private Sound FromFile(string file) => sounds.GetOrAdd(file, _ => new(file, Path.Combine(folder, $"{file}.ogg"), log, Keep));

    private void Keep(Sound sound)
    {
        unpacked.Enqueue(sound);
        if (unpacked.Count > Kept && unpacked.TryDequeue(out var oldest)) oldest.Forget();
    }
}
