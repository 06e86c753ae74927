using Dornapel.Game.Economy;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Shows the daily bonus on level 5, and explains why to come back for it.</summary>
public sealed class UITutorial_DailyReward(GameRoot game, UITutorialsStatus status, Vexo_DailyBonusRewardController bonus) : IUITutorialBase
{
    public bool CanPlayTutorial() =>
        game.MyDB.CurrentLevel == 5 && bonus.CanCollectReward && !status.Has(UITutorialsStatus.isShowedDailyRewardHint);

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher)
    {
        yield return teacher.ListenOnButton(teacher.AtHome(DailyBonusFeature.ButtonName), "Lesson/DailyBonus");
        yield return teacher.Pause(2);
        var dailyBonusRewardPanel = teacher.Front<DailyBonusPanel>();
        if (dailyBonusRewardPanel?.currentActiveClaimBtn is null)
            game.Log.Warn("Trying to show Daily reward tutorial but cant find claim btn");
        yield return teacher.ListenOnButton(dailyBonusRewardPanel?.currentActiveClaimBtn, "Lesson/DailyBonusClaim");
        yield return teacher.Pause(2);

        // The reward, and the advertisement that doubles it, may cover the panel for as long as the player likes.
        yield return Wait.Until(() => dailyBonusRewardPanel is null or { IsOpen: false } || teacher.Front<DailyBonusPanel>() is not null);
        if (dailyBonusRewardPanel is { IsOpen: true }) yield return teacher.OpenHintDialog("Lesson/DailyBonusStreak");
    }

    public void TuronOffNew() => status.Set(UITutorialsStatus.isShowedDailyRewardHint);
}
