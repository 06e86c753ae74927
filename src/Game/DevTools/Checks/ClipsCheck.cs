using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that all clips and bursts can be read, and that their pictures, sounds and particles exist.</summary>
public sealed class ClipsCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var sounds = new SoundLibrary(assets.PathOf("sounds"), Log.Silent);
        var bursts = new BurstLibrary(assets.Read("bursts.json"), Log.Silent);
        var fileOfClip = new Dictionary<string, string>();
        using var gallery = new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent);
        var pictures = new BoardPictures(gallery);
        // Some parts, such as "first", have no picture of their own. The program moves other things like them.
        var program = ProgramStrings.Read();
        // BlockLayoutCheck looks for the pictures of layers. A layer such as "JamCupsBlock.{color}" has several.
        var layout = Figures.FromJson<BlockLayout>(assets.ReadIfThere($"art/{BlockLayout.File}"), out _) ?? new();
        var layers = layout.Layers.Values.SelectMany(block => block.Layers).Select(layer => layer.Draw).ToHashSet();
        foreach (var file in assets.Find("clips", ".json"))
        {
            foreach (var clip in Read(file))
            {
                // RepeatedKeysCheck reports a name that is twice in the same file.
                if (!fileOfClip.TryAdd(clip.Name, file) && fileOfClip[clip.Name] != file)
                    yield return $"{file}: {clip.Name} is also in {fileOfClip[clip.Name]}. Remove one of them.";
                foreach (var (mark, times) in clip.Marks)
                {
                    if (times.Any(time => time < 0 || time > clip.Length))
                        yield return $"{file}: {clip.Name}: the mark \"{mark}\" lies outside of the clip, which lasts {clip.Length} s.";
                    if (!program.Contains(mark))
                        yield return $"{file}: {clip.Name}: no rule waits for the mark \"{mark}\". Correct its name.";
                }
                var shown = clip.Extras.Concat(clip.Parts.Values.SelectMany(part => part.Pictures.Select(picture => picture.Name)));
                foreach (var name in shown.Distinct().Where(name => !program.Contains(name) && !layers.Contains(name) && !HasPicture(name)))
                    yield return Fault.MissingPicture($"{file}: {clip.Name}", PathOf(name));
                foreach (var cue in clip.Cues)
                {
                    var cueSounds = cue.Kind == CueKind.Sound ? new HashSet<string> { cue.Name, cue.SidewaysName ?? cue.Name } : [];
                    foreach (var sound in cueSounds.Where(sound => !sounds.Knows(sound)))
                        yield return Fault.MissingSound($"{file}: {clip.Name}", sound);
                    if (cue.Kind == CueKind.Particles && !BoardSparks.Knows(cue.Name, bursts))
                        yield return $"{file}: {clip.Name}: there are no particles {cue.Name}. Add them to bursts.json.";
                }
            }
        }

        foreach (var name in bursts.Names)
            foreach (var picture in bursts[name].Pictures.Where(picture => !gallery.Has(picture)))
                yield return Fault.MissingPicture($"bursts.json: {name}", picture);

        bool HasPicture(string name) => pictures.Find(name) is { } picture && gallery.Has(picture.Name);

        // A name without a folder belongs to a sweet, or with a point to a part of a block.
        static string PathOf(string name)
        {
            if (name.Contains('/')) return name;
            return name.Contains('.') ? $"blocks/{name}" : $"drops/{name}";
        }

        IReadOnlyList<Clip> Read(string file)
        {
            try
            {
                return ClipReader.Read(assets.Read(file));
            }
            // UnreadableFiles reports it.
            catch (FormatException)
            {
                return [];
            }
        }
    }
}
