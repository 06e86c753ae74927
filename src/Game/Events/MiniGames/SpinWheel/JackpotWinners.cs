using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Three made-up winners of the jackpot, and the likes for them that earn a free spin.</summary>
public sealed class JackpotWinners(Vexo_SpinWheelManager manager, Faces faces)
{
    public sealed record Winner(string Name, int Avatar, int Frame, DateTime WonAt);

    public const int Cards = 3;

    /// <summary>The largest number of likes that can be stored. The next like always earns a spin.</summary>
    public const int MaxStoredLikes = 4;

    internal const string LAST_CONGRATULATE_TIME_KEY = "LastCongratulateTimeKey";
    private const string CONGRATULATION_COUNT_KEY = "CongratulationCountKey";
    private const string WinnersKey = "JackpotWinners";

    /// <summary>Winners from longer ago are replaced at the next start of the game.</summary>
    private static readonly TimeSpan MaxAge = TimeSpan.FromHours(1);

    public Faces Faces => faces;

    public int CongratulationCount => Game.SPrefs.GetInt(CONGRATULATION_COUNT_KEY);

    public DateTime LastCongratulateDateTime => Timers.Parse(Game.SPrefs.GetString(LAST_CONGRATULATE_TIME_KEY)) ?? default;

    /// <summary>The winner on a card. An empty card gets a new winner, who is stored.</summary>
    public Winner this[int card]
    {
        get
        {
            if (Winners[card] is { } known) return known;
            var winner = Draw(Game.DiceFor("jackpot winners"));
            Winners[card] = winner;
            Game.SPrefs.SetRecord(WinnersKey, Winners);
            return winner;
        }
    }

    private GameRoot Game => manager.Game;

    private Winner?[] Winners => field ??= ReadWinners();

    /// <summary>
    /// Whether the player can send another like. A last like in the far future comes from a wrong clock, and doesn't make the player wait.
    /// </summary>
    public bool CanEnableCongratulateButton()
    {
        var since = Game.Days.Now - LastCongratulateDateTime;
        return CongratulationCount <= MaxStoredLikes
            && (since.TotalHours >= manager.spinWheelDataSO.CongralulationClickBufferTimeInHours || -since > Timers.Longest);
    }

    /// <returns>Whether the like has earned a spin, or null if it came too soon.</returns>
    public bool? Like(int card)
    {
        if (!CanEnableCongratulateButton()) return null;
        var isEnough = CongratulationCount + 1 >= manager.spinWheelDataSO.CongratulationCountForFreeSpin;
        Game.SPrefs.InOneWrite(() =>
        {
            Game.SPrefs.SetString(LAST_CONGRATULATE_TIME_KEY, Timers.Text(Game.Days.Now));
            Game.SPrefs.SetInt(CONGRATULATION_COUNT_KEY, isEnough ? 0 : CongratulationCount + 1);
            if (isEnough) manager.ChangeFreeSpinCount(isIncrease: true);
        });
        Winners[card] = null;
        return isEnough;
    }

    private Winner?[] ReadWinners()
    {
        if (Game.SPrefs.GetRecord<Winner?[]>(WinnersKey) is not { Length: Cards } stored) return new Winner?[Cards];
        return [.. stored.Select(winner => IsRecent(winner) ? winner : null)];

        bool IsRecent(Winner? winner)
        {
            var age = Game.Calendar.Now - winner?.WonAt;
            return age > TimeSpan.Zero && age < MaxAge;
        }
    }

    private Winner Draw(Dice dice)
    {
        var unused = manager.spinWheelDataSO.RandomNames.Except(Winners.Select(winner => winner?.Name ?? "")).ToList();
        var name = dice.Pick(unused.Count > 0 ? unused : manager.spinWheelDataSO.RandomNames);
        var (avatar, frame) = faces.PickRandom(dice, name, taken: Winners.Select(winner => winner?.Avatar ?? 0));
        var minutesAgo = dice.Next(10, 50);
        return new(name, avatar, frame, Game.Calendar.Now.AddMinutes(-minutesAgo));
    }
}
