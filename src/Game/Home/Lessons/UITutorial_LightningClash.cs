using Dornapel.Game.App;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The way to the first duel. The duel itself adds it, since it knows when one can be played and where its buttons are.</summary>
/// <param name="isFirstMatchReady">Signed in, the event open, no match started yet.</param>
/// <param name="uiButton">On the events page; null while it is not there.</param>
/// <param name="playBtn">On the duel's panel; null while that is not open.</param>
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
