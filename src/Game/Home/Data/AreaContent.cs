/*
 * Loads a room's layout, tasks and story from the JSON files in its folder, and hands out the
 * result only if no check finds a fault. Read is the way in, as the constructor is private: it
 * parses the files, builds the object, and then runs LayoutFaults, TaskFaults and StoryFaults on
 * it. SpotOf depends on a rule that these checks establish, that each task has exactly one spot.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Everything that belongs to one room, read from its folder and checked.</summary>
public sealed partial class AreaContent
{
    private const float MaxSize = 6000;

    public AreaId Id { get; }
    public AreaLayout Layout { get; }

    /// <summary>Sorted by their numbers.</summary>
    public IReadOnlyList<TaskData> AreaTasks { get; }

    public DialogueDataAsset Story { get; }

    private readonly AssetFiles folder;

    private AreaContent(AreaId id, AssetFiles folder, AreaLayout layout, IEnumerable<TaskData> tasks, DialogueDataAsset story)
    {
        Id = id;
        this.folder = folder;
        Layout = layout;
        // TaskFaults compares the numbers with 1, 2, 3 and so on in this order, so it relies on
        // the sorting.
        AreaTasks = [.. tasks.OrderBy(task => task.LocalNo)];
        Story = story;
    }

    /// <summary>Returns null if anything is wrong with the room. <paramref name="faults"/> then says what.</summary>
    public static AreaContent? Read(AreaId id, AssetFiles folder, out IReadOnlyList<string> faults)
    {
        var found = new List<string>();
        // File can't use an out parameter, because it is a local function, so it adds to found.
        // Both names stand for the same list, so the caller also gets the faults that are added
        // later.
        faults = found;
        var layout = File<AreaLayout>("layout.json");
        var tasks = File<TaskFile>("tasks.json");
        var story = File<DialogueDataAsset>("story.json");
        // Checked only after all three files were read, so that one call reports the faults of
        // each.
        if (layout is null || tasks is null || story is null) return null;
        // JSON can put null into a list whatever its declared type, and the checks below read the
        // members of every entry.
        var entries = layout.Spots.Concat<object>(layout.People).Concat(tasks.Tasks).Concat(story.Entries);
        if (entries.Any(entry => entry is null))
        {
            found.Add("a list holds null.");
            return null;
        }

        var content = new AreaContent(id, folder, layout, tasks.Tasks, story);
        // The checks need the finished object for its sorted tasks and lookups. Each one runs to
        // its end here, so the caller sees all their faults at once.
        found.AddRange([.. content.LayoutFaults(), .. content.TaskFaults(), .. content.StoryFaults()]);
        return found.Count == 0 ? content : null;

        // Whenever this returns null, it has added a fault that says why.
        T? File<T>(string name) where T : class
        {
            try
            {
                var read = Figures.FromJson<T>(folder.ReadIfThere(name), out var fault);
                if (read is null) found.Add($"{name}: {fault}");
                return read;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                found.Add($"{name}: {e.Message}");
                return null;
            }
        }
    }

    /// <summary>The full path of a picture such as "Room" or "C1_T3.Old", by which the gallery finds it.</summary>
    public string PictureOf(string name) => Path.GetFullPath(folder.PathOf(name));

    public TaskData? GetTaskDataById(int task) => AreaTasks.FirstOrDefault(data => data.LocalNo == task);

    /// <summary>
    /// Throws if the task has no spot, so TaskFaults counts the spots before it calls this.
    /// </summary>
    public Spot SpotOf(TaskData task) => Layout.Spots.First(spot => spot.ObjectId == Id.ObjectId(task.LocalNo));

    private IEnumerable<string> LayoutFaults()
    {
        if (Layout is not { Width: >= 1240 and <= MaxSize, Height: 2200, Card.Side: >= 1000 })
            yield return $"layout.json: a room must be 2200 high and 1240 to {MaxSize} wide, and its card at least 1000 wide.";
        if (!folder.Has("Room.svg")) yield return "Room.svg is missing.";
        foreach (var person in Layout.People.Where(person => person.Name is not ("Baker" or "Dog")))
            yield return $"layout.json: there is no person {person.Name}, only Baker and Dog.";
        foreach (var spot in Layout.Spots)
        {
            // A thumb may be left out, but one that is there needs a side of at least 100.
            if (spot is not { Width: > 0 and <= MaxSize, Height: > 0 and <= MaxSize, Thumb: null or { Side: >= 100 } })
                yield return $"layout.json: {spot.ObjectId} or its thumb is too small or too large.";
            // Joining the two names lets one test cover both. An empty or null name adds no
            // letters and passes.
            if (!$"{spot.RemoveSoundTags}{spot.PlaceSoundTags}".All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
                yield return $"layout.json: the sounds of {spot.ObjectId} may have only letters, digits and _ in their names.";
            if (spot.Animator is { AnimationDuration: < 0 or > 5 })
                yield return $"layout.json: the animation of {spot.ObjectId} must take 0 to 5 s.";
            // TaskFaults checks the other direction, that each task has one spot.
            if (!AreaTasks.Any(task => Id.ObjectId(task.LocalNo) == spot.ObjectId))
                yield return $"layout.json: {spot.ObjectId} has no task.";
        }
    }

    private IEnumerable<string> TaskFaults()
    {
        // Needs its own check, because an empty list would pass the comparison with an empty range
        // below.
        if (AreaTasks.Count == 0) yield return "tasks.json: there is no task.";
        // Both 1, 3 and 1, 2, 2 fail. Starting at 1 also keeps 0 free for story lines that follow
        // no task.
        if (!AreaTasks.Select(task => task.LocalNo).SequenceEqual(Enumerable.Range(1, AreaTasks.Count)))
            yield return $"tasks.json: the numbers must run from 1 to {AreaTasks.Count}, without a gap or a duplicate.";
        foreach (var task in AreaTasks)
        {
            var at = $"tasks.json: task {task.LocalNo}";
            var id = Id.ObjectId(task.LocalNo);
            if (task.Room != Id) yield return $"{at} belongs to another room, {task.Room}.";
            if (task.StarCost is < 0 or > 99) yield return $"{at} must cost 0 to 99 stars.";
            // Here "and" binds before "or", so 0 and 5 to 11 pass, while 4 and 12 are faults.
            if (task.ZoomValue is not (0 or >= 5 and <= 11)) yield return $"{at}: zoomValue must be 0, or 5 to 11.";
            // Spare pictures are allowed: 2 looks with 3 pictures pass, but 3 looks with 2 don't.
            if (task.ChoiceCount is < 0 or > 3 || task.ChoiceCount > task.ChoiceSprites.Count)
                yield return $"{at} can have up to 3 looks, and needs a picture for each.";
            foreach (var unknown in task.Requirements.Where(number => GetTaskDataById(number) is null))
                yield return $"{at} requires task {unknown}, which doesn't exist.";
            if (Layout.Spots.Count(spot => spot.ObjectId == id) != 1)
            {
                yield return $"{at} needs exactly one spot {id} in layout.json.";
                // The checks below need the spot: SpotOf would throw if there were none, and take
                // the first if there were several.
                continue;
            }

            var spot = SpotOf(task);
            if (task.IsChoiceTask && spot.ObjectType == DecorationObjectType.Remove)
                yield return $"{at} is a clean-up and can't have looks.";
            IEnumerable<string> pictures = spot.NewPictures(task);
            if (spot.OldPicture is not null) pictures = pictures.Append(spot.OldPicture);
            // The order matters: IsMatch throws on null, and the folder is asked only for names
            // that have passed the pattern. A name with a slash, such as a/b, fails before that.
            foreach (var picture in pictures)
                if (picture is null || !PlainName().IsMatch(picture) || !folder.Has($"{picture}.svg"))
                    yield return $"{at}: {picture}.svg is missing.";
        }

        // Checks the requirements by completing every task that is offered, until none is left.
        var played = new AreaSaveData();
        while (TaskManager.Candidates(AreaTasks, played).FirstOrDefault() is { } next) played.CompleteTask(next.LocalNo, choice: 0);
        // Names only the leftover task with the lowest number, since others may be left over just
        // because they require it.
        if (AreaTasks.FirstOrDefault(task => !played.IsTaskCompleted(task.LocalNo)) is { } neverOffered)
            yield return $"tasks.json: task {neverOffered.LocalNo} is never offered. Check its requirements.";
    }

    private IEnumerable<string> StoryFaults()
    {
        foreach (var line in Story.Entries)
        {
            if (new AreaId(line.CharacterType, line.Area) != Id) yield return $"story.json: line {line.No} belongs to another room.";
            // A line with 0 is exempt, as no valid task has that number.
            if (line.WhenTask != 0 && GetTaskDataById(line.WhenTask) is null)
                yield return $"story.json: line {line.No} follows task {line.WhenTask}, which doesn't exist.";
            // Tests only the form of the name, not whether there is such a portrait.
            if (!PlainName().IsMatch(line.CharacterExpression)) yield return $"story.json: line {line.No} needs the name of a portrait.";
        }
    }

    // A name from a downloaded room must not lead out of its folder.
    [GeneratedRegex(@"^\w+(\.\w+)?\z")]
    private static partial Regex PlainName();

    private sealed record TaskFile(IReadOnlyList<TaskData> Tasks);
}
