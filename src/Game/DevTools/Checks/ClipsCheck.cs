using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that all clips can be read, and that the sounds and particles that they start exist.</summary>
public sealed class ClipsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var sounds = new SoundLibrary(assets.PathOf("sounds"), Log.Silent);
        var broken = new List<string>();
        var bursts = new BurstLibrary(assets.Read("bursts.json"), new Log((_, line) => broken.Add($"bursts.json: {line}")));
        var files = assets.Find("clips", ".json").Select(file => (Name: file, Clips: Read(file))).ToList();
        foreach (var fault in broken) yield return fault;
        var fileOfClip = new Dictionary<string, string>();
        foreach (var (file, clips) in files)
        {
            foreach (var clip in clips)
            {
                if (!fileOfClip.TryAdd(clip.Name, file))
                    yield return $"{file}: {clip.Name} is also in {fileOfClip[clip.Name]}. Remove one of them.";
                foreach (var (mark, times) in clip.Marks)
                    if (times.Any(time => time < 0 || time > clip.Length))
                        yield return $"{file}: {clip.Name}: the mark \"{mark}\" lies outside of the clip, which lasts {clip.Length} s.";
                foreach (var cue in clip.Cues)
                {
                    var cueSounds = cue.Kind == CueKind.Sound ? new HashSet<string> { cue.Name, cue.SidewaysName ?? cue.Name } : [];
                    foreach (var sound in cueSounds)
                        if (!sounds.Has(sound)) yield return $"{file}: {clip.Name}: there is no sound {sound}. Name one of assets/sounds.";
                    if (cue.Kind == CueKind.Particles && !BoardSparks.Knows(cue.Name, bursts))
                        yield return $"{file}: {clip.Name}: there are no particles {cue.Name}. Add them to bursts.json.";
                }
            }
        }

        IReadOnlyList<Clip> Read(string file)
        {
            try
            {
                return ClipReader.Read(assets.Read(file));
            }
            catch (FormatException fault)
            {
                broken.Add($"{file}: {fault.Message}");
                return [];
            }
        }
    }
}
