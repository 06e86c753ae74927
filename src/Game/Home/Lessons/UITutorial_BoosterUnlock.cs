using Dornapel.Game.LevelScreens;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Explains the boosters on the level's panel. The lesson is never due: only a tester can start it.</summary>
public sealed class UITutorial_BoosterUnlock(SPrefs prefs) : IUITutorialBase
{
    public bool CanPlayTutorial() => false;

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher)
    {
        yield return teacher.ListenOnButton(teacher.AtHome("Level"), "Lesson/Boosters");
        yield return teacher.Pause(0.4);
        if (teacher.Front<LevelEnterPopup>() is { Boosters: [var first, ..] })
            yield return teacher.OpenHintDialog("Lesson/BoostersStart", first.Parent);
    }

    // In spite of its name, the key holds 1 when the lesson was seen.
    public void TuronOffNew() => prefs.SetInt(DBKeys.IsBoosterUnlockTutorialAvalible, 1);
}
