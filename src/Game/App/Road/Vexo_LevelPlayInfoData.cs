using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Counts what the player has made in the current or last level. Reset when the next level starts.</summary>
public sealed partial class Vexo_LevelPlayInfoData(MyDB db) : ILevelListener
{
    public const string LevelWinStreakPrefsKey = "LevelWinStreak";

    /// <summary>The number of propellers made.</summary>
    public int FlyingWhiskCreated => GetCurrentCount(EventGoalTarget.FlyingWhisk);

    public int BombCreated => GetCurrentCount(EventGoalTarget.TNT);

    /// <summary>The number of rainbows made.</summary>
    public int MagicBowls => GetCurrentCount(EventGoalTarget.GasBurstUsed);

    public int TwoBombCombos => GetCurrentCount(EventGoalTarget.TwoTNTCombo);

    public int MovesLeftAfterWin { get; private set; }

    /// <summary>The number of levels won since the game was started.</summary>
    public int TotalLevelsPlayed { get; private set; }

    /// <summary>Testers see this number, but it is always 0, because nothing sets it.</summary>
    public int TaskPlay { get; set; }

    public int this[PlayCounter counter]
    {
        get => playCounters.GetValueOrDefault(counter);
        set => playCounters[counter] = value;
    }

    public int LevelWinStreak
    {
        get => db.GetIntData(LevelWinStreakPrefsKey);
        set => db.SETDATA(LevelWinStreakPrefsKey, value);
    }

    private readonly Dictionary<EventGoalTarget, int> counts = [];
    private readonly Dictionary<PlayCounter, int> playCounters = [];

    public int GetCurrentCount(EventGoalTarget goal) => counts.GetValueOrDefault(goal);

    public void IncreaseData(EventGoalTarget goal)
    {
        if (goal is EventGoalTarget.TNT or EventGoalTarget.FlyingWhisk or EventGoalTarget.TwoTNTCombo or EventGoalTarget.GasBurstUsed)
            counts[goal] = GetCurrentCount(goal) + 1;
    }

    public void ResetData()
    {
        counts.Clear();
        playCounters.Clear();
        MovesLeftAfterWin = 0;
    }

    /// <summary>For testers: adds rainbows to the count.</summary>
    public void AddTSTData(int rainbows) => counts[EventGoalTarget.GasBurstUsed] = MagicBowls + rainbows;

    /// <summary>For testers: all counters, one on each line.</summary>
    public string DebugData() => string.Join('\n', (string[])
    [
        $"FlyingWhiskCreated - {FlyingWhiskCreated}", $"BombCreated - {BombCreated}", $"MagicBowls - {MagicBowls}",
        $"TwoBombCombos - {TwoBombCombos}", $"MovesLeftAfterWin - {MovesLeftAfterWin}",
        .. Enum.GetValues<PlayCounter>().Select(counter => $"{counter} - {this[counter]}"),
        $"TotalLevelsPlayed - {TotalLevelsPlayed}", $"TaskPlay - {TaskPlay}", $"LevelWinStreak - {LevelWinStreak}",
    ]);

    void ILevelListener.LevelStarted(int level) => ResetData();

    void ILevelListener.PowerUpCreated(DropItemType type)
    {
        if (type == DropItemType.Bomb) IncreaseData(EventGoalTarget.TNT);
        if (type == DropItemType.Propeller) IncreaseData(EventGoalTarget.FlyingWhisk);
        if (type == DropItemType.MultiColorBooster) IncreaseData(EventGoalTarget.GasBurstUsed);
    }

    void ILevelListener.SwapMade(SwapType swap)
    {
        if (swap == SwapType.Bomb_Bomb) IncreaseData(EventGoalTarget.TwoTNTCombo);
    }

    void ILevelListener.LevelEnded(LevelOutcome outcome)
    {
        // Leaving a level neither continues this streak nor ends it.
        if (outcome.Result == LevelResultType.Lose) LevelWinStreak = 0;
        if (!outcome.IsWon) return;
        LevelWinStreak++;
        MovesLeftAfterWin += Math.Max(0, outcome.MovesLeft);
        TotalLevelsPlayed++;
    }
}
