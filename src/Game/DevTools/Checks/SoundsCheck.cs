using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every sound has the right format and is complete, and that every alias names a sound.</summary>
public sealed class SoundsCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var faults = new List<string>();
        var sounds = new SoundLibrary(assets.PathOf("sounds"), new Log((_, line) =>
        {
            lock (faults) faults.Add(line.Replace(assets.PathOf("sounds"), "sounds"));
        }));
        // Reading the length of a sound opens its file, and the log receives any fault.
        var files = assets.Find("sounds", ".ogg").Select(file => Path.GetFileNameWithoutExtension(file));
        foreach (var sound in files.SelectMany(sounds.AllOf).Where(HasFile)) _ = sound.Seconds;
        var lost = sounds.Names.SelectMany(name => sounds.AllOf(name).Where(sound => !HasFile(sound)).Select(sound =>
            Fault.MissingSound($"sounds/aliases.txt: {name}", sound.Name)));
        lock (faults)
        {
            var cut = assets.Find("sounds", ".ogg")
                .Where(file => !faults.Exists(fault => fault.Contains(file)) && !IsWhole(File.ReadAllBytes(assets.PathOf(file))))
                .Select(file => $"{file}: the file is cut short or damaged. Export it again.");
            return [.. faults, .. lost, .. cut];
        }

        bool HasFile(Sound sound) => assets.Has($"sounds/{sound.Name}.ogg");
    }

    // An Ogg file is a row of pages. Some programs write notes of their own after the last one.
    private static bool IsWhole(ReadOnlySpan<byte> file)
    {
        const int lengthsAt = 27;
        while (file.StartsWith("OggS"u8))
        {
            if (file.Length < lengthsAt) return false;
            var length = lengthsAt + file[lengthsAt - 1];
            foreach (var part in file[lengthsAt..Math.Min(length, file.Length)]) length += part;
            if (length > file.Length) return false;
            file = file[length..];
        }
        return true;
    }
}
