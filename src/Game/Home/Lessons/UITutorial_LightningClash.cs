using Dornapel.Game.App;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Leads the player to their first duel. The feature of the duel adds this lesson.</summary>
/// <param name="isFirstMatchReady">Whether the player is signed in, the event is open and no match has been started.</param>
/// <param name="uiButton">The button on the events page, or null while it isn't there.</param>
/// <param name="playBtn">The button on the duel's panel, or null while that is closed.</param>
public sealed class UITutorial_LightningClash(
    UITutorialsStatus status, Func<bool> isFirstMatchReady, Func<Button?> uiButton, Func<Button?> playBtn) : IUITutorialBase
{
    public bool CanPlayTutorial() => !status.Has(UITutorialsStatus.isShowedLightningClashHint) && isFirstMatchReady();

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher)
    {
        yield return teacher.Pause(0.5);
        yield return teacher.ListenOnButton(teacher.AtHome(nameof(HomePage.Events)));
        foreach (var (button, seconds) in new[] { (uiButton, 0.8), (playBtn, 0.5) })
        {
            yield return teacher.WaitTillCondition(() => button() is not null);
            yield return teacher.Pause(seconds);
            yield return teacher.ListenOnButton(button());
        }
    }

    public void TuronOffNew() => status.Set(UITutorialsStatus.isShowedLightningClashHint);
}
