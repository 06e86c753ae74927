using System.Collections.Concurrent;
using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Sound;

/// <summary>
/// The sounds of one folder by name: <c>Name.ogg</c>, or another file that <c>aliases.txt</c> gives the name. A line there reads
/// <c>Name = File</c>, or <c>Name = File -6 dB</c> where it is too loud.
/// </summary>
public sealed class SoundLibrary
{
    private readonly string folder;
    private readonly Log log;
    private readonly Dictionary<string, string> aliases = [];
    private readonly Dictionary<string, double> volumes = [];
    private readonly ConcurrentDictionary<string, Sound> sounds = new();

    public SoundLibrary(string folder, Log log)
    {
        this.folder = folder;
        this.log = log;
        var list = Path.Combine(folder, "aliases.txt");
        if (!File.Exists(list)) return;
        foreach (var line in File.ReadLines(list))
        {
            if (line.StartsWith('#') || line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries) is not [var name, var file, .. var gain]) continue;
            aliases[name] = file;
            if (gain.Length == 0) continue;
            if (gain is [var number, "dB"] && double.TryParse(number, CultureInfo.InvariantCulture, out var decibels)) volumes[name] = Math.Pow(10, decibels / 20);
            else log.Warn($"{list}: \"{line}\" does not say how loud. Write it as {name} = {file} -6 dB.");
        }
    }

    /// <summary>The names that stand in the list of aliases.</summary>
    public IEnumerable<string> Names => aliases.Keys;

    public Sound this[string name] => FromFile(aliases.GetValueOrDefault(name, name));

    /// <summary>How loud a sound is to be played, 1 as recorded.</summary>
    public double VolumeOf(string name) => volumes.GetValueOrDefault(name, 1);

    public bool Has(string name) => File.Exists(Path.Combine(folder, $"{aliases.GetValueOrDefault(name, name)}.ogg"));

    /// <summary>Unpacks the effects one after another, so that even the first press of a button is heard at once.</summary>
    public void ReadAhead() => Task.Run(() =>
    {
        const int longestEffect = 100_000;
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles("*.ogg"))
            if (file.Length < longestEffect) _ = FromFile(Path.GetFileNameWithoutExtension(file.Name)).Seconds;
    });

    /// <summary>For those who listen faster than the files can be unpacked.</summary>
    public void WaitForSounds()
    {
        foreach (var sound in sounds.Values) sound.Wait();
    }

    private Sound FromFile(string file) => sounds.GetOrAdd(file, _ => Sound.Load(file, Path.Combine(folder, $"{file}.ogg"), log));
}
