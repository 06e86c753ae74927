using System.Collections.Concurrent;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Plays small scenes as a player would, and notes what the screens lack.</summary>
public sealed class ScreenTour
{
    public ConcurrentBag<string> MissingPictures { get; } = [];

    public ConcurrentBag<string> MissingTexts { get; } = [];

    public ConcurrentBag<string> MissingSounds { get; } = [];

    /// <summary>Pictures that a screen stretches, although they have no lines that keep their corners in shape.</summary>
    public ConcurrentBag<string> SquashedPictures { get; } = [];

    private readonly IReadOnlyDictionary<string, string> texts;
    private readonly SoundLibrary sounds;

    public ScreenTour(AssetFiles assets, IEnumerable<Func<SmallScene>> scenes)
    {
        texts = new Translation(assets.Read("texts/English.json")).KeyValueList;
        sounds = new(assets.PathOf("sounds"), Log.Silent);
        // The scenes of a thread share their pictures and letters, as in a game that goes from screen to screen.
        Parallel.ForEach(
            Partitioner.Create(scenes, EnumerablePartitionerOptions.NoBuffering),
            localInit: () => (Art: new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent), Lettering: Session.ReadLettering()),
            body: (create, _, shared) =>
            {
                Visit(create, shared.Art, shared.Lettering);
                return shared;
            },
            localFinally: shared =>
            {
                // The pictures of rooms have full paths, and RoomsCheck reports them.
                foreach (var name in shared.Art.Missing.Where(name => !Path.IsPathRooted(name))) MissingPictures.Add(name);
                shared.Art.Dispose();
                shared.Lettering.Dispose();
            });
    }

    private void Visit(Func<SmallScene> create, Gallery gallery, Lettering lettering)
    {
        using var stage = new Stage(new(), gallery, lettering) { IsUnattended = true, Texts = new(texts, Log.Silent) };
        stage.Sounded += sound =>
        {
            if (!sounds.Knows(sound)) MissingSounds.Add(sound);
        };
        try
        {
            var scene = create();
            scene.Open(stage, new(stage));
            LookAround(scene);
            foreach (var (_, run) in scene.Steps)
            {
                run();
                LookAround(scene);
            }
        }
        // A scene may fail after a designer has changed the figures. What it has shown until then still counts.
        catch (Exception broken) when (broken is not OutOfMemoryException)
        {
        }
        foreach (var key in stage.Texts.Missing) MissingTexts.Add(key);

        void LookAround(SmallScene scene)
        {
            scene.AdvanceTime(SmallScene.StepTime);
            // The stand-in for a missing picture may be squashed.
            foreach (var picture in stage.Rehearse().Where(picture => gallery.Has(picture.Name)))
                SquashedPictures.Add(picture.Name);
        }
    }
}
