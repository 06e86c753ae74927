using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The lesson for the first star: where the tasks are, and how to do the first one.</summary>
public sealed class UITutorial_AreaBuild(GameRoot game) : IUITutorialBase
{
    // In spite of its name, the key IsAreaTutorialAvalible holds 1 when the lesson is no longer needed.
    public bool CanPlayTutorial() =>
        game.MyDB.CurrentLevel < 3 && game.MyDB.GetRewardData(RewardTypes.Star) > 0
            && game.SPrefs.GetInt(DBKeys.IsAreaTutorialAvalible) == 0;

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher)
    {
        yield return teacher.ListenOnButton(teacher.AtHome(TaskNotificationButtonHandler.ButtonName), "Lesson/Area");

        // Unlike WaitTillCondition, this has no time limit, because the player may read the introduction slowly.
        yield return Wait.Until(() => teacher.Front<DialogueUI>() is null);
        yield return teacher.WaitTillCondition(() => teacher.Front<DecorationUIHandler>() is not null);
        yield return teacher.Pause(0.5);
        // Without a button to press, the lesson ends.
        yield return teacher.ListenOnButton(teacher.Front<DecorationUIHandler>() is { IsBusy: false } tasks ? tasks.Focused : null);
    }

    public void TuronOffNew() => game.SPrefs.SetInt(DBKeys.IsAreaTutorialAvalible, 1);
}
