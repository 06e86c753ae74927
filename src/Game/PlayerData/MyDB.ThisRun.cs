using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

// What rooms tell each other about the player for one run.
public sealed partial class MyDB
{
    /// <summary>This is the first run on this machine.</summary>
    public bool IsFreshInstalled { get; }

    public bool IsPiggyBankAvailable { get; set; }

    public bool IsSeasonPassOnGoing { get; set; }

    /// <summary>The last level gave a key of the season pass, and it has not been shown yet.</summary>
    public bool IsSeasonPassKeyCollectedFromLevel { get; set; }

    /// <summary>The level that was last chosen for play.</summary>
    public int LatestSelectedLevel { get; set; }

    /// <summary>Somebody is done with his show at home, and the others may have their turn.</summary>
    public event Action? AnimationsWanted;

    private readonly HashSet<RewardTypes> availableFreeBoosters = [];

    /// <summary>The boosters that are used on the board.</summary>
    public static IEnumerable<Booster> Tools => Booster.All.Where(booster => booster.Lesson != TutorialDataType.None);

    public void ContinuePlayingOtherAnimations() => AnimationsWanted?.Invoke();

    /// <summary>Makes those tools free that the present level shows.</summary>
    public void CheckForAllInGameFreeBoosters() => Tools.Select(tool => tool.Reward).Where(IsBoosterFree).ForEach(SetFreeBoostersState);

    public void SetFreeBoostersState(RewardTypes kind) => availableFreeBoosters.Add(kind);

    /// <summary>Each tool will be shown as new again.</summary>
    public void ResetBoosterAnimationKeys() => prefs.InOneWrite(() => Tools.ForEach(tool => SETDATA(tool.UnlockFlag, 0)));

    /// <summary>For testers: so many of every booster.</summary>
    public void _cheat_AddBooster(int amount) =>
        prefs.InOneWrite(() => Booster.All.ForEach(booster => SaveRewardData(booster.Reward, amount)));

    /// <summary>For testers who play all day: lives are unlimited.</summary>
    public void CheckForGlobalTest(bool isGlobalTestMode)
    {
        if (isGlobalTestMode && !IsUnlimited(RewardTypes.Unlimited_Life)) Grant(RewardTypes.Unlimited_Life, 24 * 60);
    }
}
