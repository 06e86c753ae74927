using Dornapel.Game.Social.Data;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// Makes up rivals. They don't really play: each has a name, pictures and a pace, and scores with the time that passes. A pace is the
/// number of seconds that a rival needs for a level.
/// </summary>
/// <param name="people">The names and pictures to choose from. If null, none are set.</param>
public sealed class Vexo_BotHandler(Dice dice, TeamModuleScriptable? people)
{
    /// <summary>Rivals stop scoring after this many seconds, except in the chef battle.</summary>
    public const int MaxPlaySeconds = 7200;

    public Dice Dice => dice;

    /// <summary>The names that no rival has yet.</summary>
    private readonly Stack<string> namesLeft = [];

    /// <summary>The number of levels that a rival has finished. A rival without a pace has finished none.</summary>
    public static int GetBotScore(double elapsedSeconds, int levelTime, int maxSeconds = MaxPlaySeconds) =>
        levelTime > 0 ? (int)(Math.Clamp(elapsedSeconds, 0, maxSeconds) / levelTime) : 0;

    /// <summary>Returns paces around a random centre between the two limits.</summary>
    public List<int> GetBotTimers(int count, int minimum, int maximum) =>
        Deal(count, dice.Next(minimum, maximum), [-10, 0, 10, 20, 40, 60, 70, 80, 100, 120, 150]);

    /// <summary>
    /// Returns paces around a centre, which lies <paramref name="range"/> seconds above the minimum. A minimum below 20 counts as 20. With
    /// a minimum above 20, fast and slow rivals alternate.
    /// </summary>
    public List<int> GetBotTimersNew(int count, int range, int minimum)
    {
        var centre = range + Math.Max(minimum, 20);
        if (minimum <= 20) return Deal(count, centre, [-30, -20, -10, 0, 20, 40, 50, 60, 80, 100, 130]);

        int[] fast = [-30, -20, -10];
        int[] slow = [10, 20, 30, 40, 50, 60];
        var paces = new List<int>();
        for (var i = 0; i < count; i++)
        {
            var offsets = i % 2 == 0 ? fast : slow;
            dice.Shuffle(offsets);
            var randomOffset = offsets[i % offsets.Length];
            paces.Add(centre + randomOffset);
        }

        return paces;
    }

    /// <summary>
    /// Returns paces around the centre. The offsets are dealt like cards: each is used once before they are shuffled again.
    /// </summary>
    public List<int> Deal(int count, int centre, int[] offsets)
    {
        var paces = new List<int>();
        for (var i = 0; i < count; i++)
        {
            if (i % offsets.Length == 0) dice.Shuffle(offsets);
            paces.Add(centre + offsets[i % offsets.Length]);
        }

        return paces;
    }

    public T GenerateBotData<T>(T row, int levelTime, int startScore = 0, int reachScore = 0) where T : IBotData
    {
        row.UserID = $"{dice.Next(100_000_000, 999_999_999)}";
        if (people is not null)
        {
            row.DisplayName = NextName(people.NameList);
            row.Avtar = dice.Pick(people.FacesOf(row.DisplayName));
            row.Frame = dice.Next(people.Frames);
        }
        row.StartScore = startScore;
        row.ReachScore = reachScore;
        row.LevelTime = levelTime;
        return row;
    }

    // Names are dealt like cards too, because two rivals with the same name would look made up.
    private string NextName(IReadOnlyList<string> allNames)
    {
        if (namesLeft.Count == 0)
        {
            string[] shuffled = [.. allNames];
            dice.Shuffle(shuffled);
            foreach (var name in shuffled) namesLeft.Push(name);
        }

        return namesLeft.Pop();
    }
}
