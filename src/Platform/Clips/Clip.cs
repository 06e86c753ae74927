namespace Dornapel.Platform.Clips;

/// <summary>
/// An animation as data: how long it lasts, the marks that rules wait for, how the parts move, what sounds and sparkles.
/// It plays the same when nothing is drawn.
/// </summary>
public sealed class Clip
{
    /// <summary>The part that stands for the whole thing.</summary>
    public const string Whole = "";

    public required string Name { get; init; }

    public required double Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>The times of each mark. A mark that comes several times is told apart by its number, from 0.</summary>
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

    /// <summary>The parts that come on top of the whole thing, each named after the picture that it shows.</summary>
    public IReadOnlyList<string> Extras { get; private init; } = [];

    public IReadOnlyList<Cue> Cues { get; init; } = [];

    /// <summary>When a mark comes. One that the clip lacks comes at its end: a rule that waits for it is never left waiting.</summary>
    public double TimeOf(string mark, int number = 0) =>
        Marks.TryGetValue(mark, out var times) && number < times.Count ? times[number] : Length;

    /// <summary>How a part stands <paramref name="seconds"/> after the start.</summary>
    public Pose PoseOf(string part, double seconds)
    {
        if (!Parts.TryGetValue(part, out var motion)) return Pose.Rest;
        return motion.At(Loops && Length > 0 ? seconds % Length : Math.Min(seconds, Length));
    }
}
