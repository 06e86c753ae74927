using Dornapel.Game.Social.Data;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Makes up rivals. None of them plays: each has a face and a pace, and his score follows from the time that has passed.</summary>
/// <param name="people">Without it a rival keeps the name and the pictures that his row has.</param>
public sealed class Vexo_BotHandler(Dice dice, TeamModuleScriptable? people)
{
    /// <summary>So many seconds after his group was made, a rival stops.</summary>
    public const int Stamina = 7200;

    public Dice Dice => dice;

    private readonly Stack<string> names = [];

    /// <summary>The levels that a rival has finished. One without a pace finishes none.</summary>
    public static int GetBotScore(double elapsed, int levelTime, int cap = Stamina) =>
        levelTime > 0 ? (int)(Math.Clamp(elapsed, 0, cap) / levelTime) : 0;

    /// <summary>Paces around a middle that is drawn from a range.</summary>
    public List<int> GetBotTimers(int count, int minimum, int maximum) =>
        Deal(count, dice.Next(minimum, maximum), [-10, 0, 10, 20, 40, 60, 70, 80, 100, 120, 150]);

    /// <summary>Paces around the sum of both. With a minimum above 20, every other rival is quicker and the rest slower.</summary>
    public List<int> GetBotTimersNew(int count, int range, int minimum)
    {
        var centre = range + Math.Max(minimum, 20);
        if (minimum <= 20) return Deal(count, centre, [-30, -20, -10, 0, 20, 40, 50, 60, 80, 100, 130]);
        int[][] lists = [[-30, -20, -10], [10, 20, 30, 40, 50, 60]];
        return [.. Enumerable.Range(0, count).Select(i =>
        {
            var offsets = lists[i % 2];
            dice.Shuffle(offsets);
            return centre + offsets[i % offsets.Length];
        })];
    }

    /// <summary>Deals out the offsets like cards: each once, then shuffled anew.</summary>
    public List<int> Deal(int count, int centre, int[] offsets) => [.. Enumerable.Range(0, count).Select(i =>
    {
        if (i % offsets.Length == 0) dice.Shuffle(offsets);
        return centre + offsets[i % offsets.Length];
    })];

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

    // Dealt out like cards too: two rivals of one name in a table would look made up.
    private string NextName(IReadOnlyList<string> all)
    {
        if (names.Count == 0)
        {
            string[] deck = [.. all];
            dice.Shuffle(deck);
            foreach (var name in deck) names.Push(name);
        }
        return names.Pop();
    }
}
