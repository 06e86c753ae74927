using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

// State that lasts for one run, and actions for testers
public sealed partial class MyDB
{
    /// <summary>Whether this is the first run on this device.</summary>
    public bool IsFreshInstalled { get; }

    public bool IsPiggyBankAvailable { get; set; }

    public bool IsSeasonPassOnGoing { get; set; }

    /// <summary>Whether the last level gave a key of the season pass that has not been shown yet.</summary>
    public bool IsSeasonPassKeyCollectedFromLevel { get; set; }

    /// <summary>The last level that was selected for play.</summary>
    public int LatestSelectedLevel { get; set; }

    /// <summary>Raised when an animation at home has ended and the next may start.</summary>
    public event Action? AnimationsWanted;

    private readonly HashSet<RewardTypes> availableFreeBoosters = [];

    /// <summary>The boosters that are used on the board. Only they have a lesson.</summary>
    public static IEnumerable<Booster> Tools => Booster.All.Where(booster => booster.Lesson != TutorialDataType.None);

    public void ContinuePlayingOtherAnimations() => AnimationsWanted?.Invoke();

    /// <summary>Notes which tools the current level introduces and gives for free.</summary>
    public void CheckForAllInGameFreeBoosters() => Tools.Select(tool => tool.Reward).Where(IsBoosterFree).ForEach(SetFreeBoostersState);

    public void SetFreeBoostersState(RewardTypes kind) => availableFreeBoosters.Add(kind);

    /// <summary>For testers: lets every tool be introduced again.</summary>
    public void ResetBoosterAnimationKeys() => prefs.InOneWrite(() => Tools.ForEach(tool => SETDATA(tool.UnlockFlag, 0)));

    /// <summary>For testers: sets the stock of every booster.</summary>
    public void _cheat_AddBooster(int amount) =>
        prefs.InOneWrite(() => Booster.All.ForEach(booster => SaveRewardData(booster.Reward, amount)));

    /// <summary>For long test sessions: gives unlimited lives for a day.</summary>
    public void CheckForGlobalTest(bool isGlobalTestMode)
    {
        if (isGlobalTestMode && !IsUnlimited(RewardTypes.Unlimited_Life)) Grant(RewardTypes.Unlimited_Life, 24 * 60);
    }
}
