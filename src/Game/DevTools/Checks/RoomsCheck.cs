/*
 * Reads each room's folder and compares it with the figures, texts, clips, sounds and pictures
 * that it refers to. FindFaults loads the shared data once, and then yields for each area from
 * Rooms either the faults of reading it or those found by the local Gaps and by RoomLayoutFaults.
 * On the way it gathers the names of portraits from cards and stories, and looks for them after
 * the last room. It is a lazy iterator, so the gallery and the lettering stay open until the
 * caller ends the enumeration.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Sound;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Checks that every room can be finished, that its animations and story work, and that it has a reward, a card and its tasks' shares of
/// the progress.
/// </summary>
public sealed class RoomsCheck : IAssetCheck
{
    /// <summary>
    /// Counts up from 1 in each mode and stops at the first number without a folder. With folders
    /// for 1, 2 and 4, only 1 and 2 are found. TakeWhile is what ends the nearly endless range.
    /// StarsCheck relies on the same list.
    /// </summary>
    internal static IEnumerable<AreaId> Rooms(AssetFiles assets) => new[] { CharType.Character, CharType.Pet }
        .SelectMany(mode => Enumerable.Range(1, int.MaxValue).Select(number => new AreaId(mode, number))
            .TakeWhile(area => Directory.Exists(ResourceAssetLoader.FolderOf(assets, area).PathOf(""))));

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent);
        // Each of these three can be null. The checks that need it are then skipped, as otherwise
        // one unreadable table would give a fault for every room.
        var shares = figures.Read<AreaTaskProgressData>();
        var rewards = figures.Read<EpisodeDataCollection>();
        var cards = figures.Read<CharactersInfoHolder>();
        using var lettering = new Lettering(assets.PathOf("font/Sugar-Bold.ttf"));
        var texts = new Texts(assets.Read("texts/English.json"), Log.Silent);
        var clips = ClipLibrary.Load(assets, Log.Silent);
        var sounds = new SoundLibrary(assets.PathOf("sounds"), Log.Silent);
        using var gallery = new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent);
        // Each portrait is kept with the file that names it, so that the fault can point there.
        // The stories add theirs in the loop below.
        var portraits = (cards?.AllEpisodesDetails ?? []).SelectMany(card => new[] { card.CharacterSprite, card.CharacterFinishSprite })
            .Select(name => (File: $"data/{CharactersInfoHolder.File}", Name: name)).ToList();
        foreach (var area in Rooms(assets))
        {
            var room = AreaContent.Read(area, ResourceAssetLoader.FolderOf(assets, area), out var faults);
            // Without a room there is nothing to compare, so only the faults of reading count. The
            // spread runs both searches to their end and turns plain strings into Fault, which In
            // needs to add the folder.
            IEnumerable<Fault> found = room is null ? [.. faults] : [.. Gaps(room), .. RoomLayoutFaults.Find(room, gallery)];
            foreach (var fault in found) yield return fault.In($"art/home/{area.Folder}");
            portraits.AddRange((room?.Story.Entries ?? [])
                .Select(line => ($"art/home/{area.Folder}/story.json", line.CharacterExpression)));
        }
        // Many lines of a story may share a portrait.
        foreach (var (file, name) in portraits.Distinct())
            if (!assets.Has($"art/characters/{name}.svg")) yield return Fault.MissingPicture(file, $"characters/{name}");

        IEnumerable<Fault> Gaps(AreaContent room)
        {
            // Only the shares are sorted below, so the tasks must already be in ascending order.
            // For tasks 1, 2, 3 the shares 3, 1, 2 match, while 1, 2 or 1, 2, 2, 3 give a fault.
            var numbers = room.AreaTasks.Select(task => task.LocalNo).ToList();
            if (shares is not null && !shares.TasksOf(room.Id).Order().SequenceEqual(numbers))
                yield return $"tasks.json: data/{AreaTaskProgressData.File} must have a share for each of its tasks, and for no other.";
            if (rewards is not null && rewards.GetEpisodeByNo(room.Id) is null)
                yield return $"tasks.json: the room has no reward. Write one into data/{EpisodeDataCollection.File}.";
            if (cards is not null && cards.GetEpisodeDetails(room.Id.Number, room.Id.Mode) is null)
                yield return $"layout.json: the room has no card. Write one into data/{CharactersInfoHolder.File}.";
            foreach (var spot in room.Layout.Spots)
            {
                // These four need no clip. Any other name needs at least one clip in its own
                // group: "Swing" needs a name that begins with "RoomSwing/", and the slash keeps
                // "RoomSwingBack/" from counting.
                var isBuiltInAnimation = spot.Animation is "Drop" or "Grow" or "Wipe" or "WipeUp";
                if (!isBuiltInAnimation && !clips.Names.Any(clip => clip.StartsWith($"Room{spot.Animation}/", StringComparison.Ordinal)))
                    yield return $"layout.json: {spot.ObjectId}: there is no animation {spot.Animation}. Name one of clips/rooms.json.";
                if (spot.Burst.Length > 0 && RoomBursts.Named(spot.Burst) is null)
                    yield return $"layout.json: {spot.ObjectId}: there is no burst {spot.Burst}.";
                // An empty name means that the spot asks for no sound, so it is passed over, as an
                // empty burst is above.
                string[] spotSounds = [spot.RemoveSoundTags, spot.PlaceSoundTags];
                foreach (var sound in spotSounds.Where(name => name.Length > 0 && !sounds.Knows(name)))
                    yield return Fault.MissingSound($"layout.json: {spot.ObjectId}", sound);
            }
            foreach (var speaker in room.Story.GetUniqueCharacterNames().Where(name => !texts.Has($"CharacterName/{name}")))
                yield return Fault.MissingText($"story.json: {speaker} has no name", $"CharacterName/{speaker}");
            foreach (var line in room.Story.Entries)
            {
                if (line.StoryText.Length == 0 || !lettering.CanWrite(line.StoryText))
                    yield return $"story.json: line {line.No} is empty, or the typeface lacks one of its letters.";
            }
        }
    }
}
