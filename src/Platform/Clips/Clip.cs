namespace Dornapel.Platform.Clips;

/// <summary>
/// An animation as data: its length, the marks that rules wait for, and the motions, sounds and particles. It runs the same when nothing is
/// drawn.
/// </summary>
public sealed class Clip
{
    /// <summary>The part that stands for the whole object.</summary>
    public const string Whole = "";

    public required string Name { get; init; }

    public required double Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>The times of each mark. A mark that occurs several times is numbered from 0.</summary>
    public IReadOnlyDictionary<string, IReadOnlyList<double>> Marks { get; init; } = new Dictionary<string, IReadOnlyList<double>>();

    public IReadOnlyDictionary<string, PartMotion> Parts
    {
        get;
        init
        {
            field = value;
            Extras = [.. value.Keys.Where(part => part != Whole)];
        }
    } = new Dictionary<string, PartMotion>();

    /// <summary>The parts that are drawn on top of the object, each named after its picture.</summary>
    public IReadOnlyList<string> Extras { get; private init; } = [];

    public IReadOnlyList<Cue> Cues { get; init; } = [];

    /// <summary>Returns the time of a mark. A missing mark counts as the end of the clip, so that no rule waits for ever.</summary>
    public double TimeOf(string mark, int number = 0) =>
        Marks.TryGetValue(mark, out var times) && number < times.Count ? times[number] : Length;

    /// <summary>Returns the pose of a part at a time after the start.</summary>
    public Pose PoseOf(string part, double seconds)
    {
        if (!Parts.TryGetValue(part, out var motion)) return Pose.Rest;
        return motion.At(Loops && Length > 0 ? seconds % Length : Math.Min(seconds, Length));
    }
}
