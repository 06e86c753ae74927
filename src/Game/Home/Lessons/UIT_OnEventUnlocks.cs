using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A lesson without steps. It only tells whether the events page is still new to the player.</summary>
public sealed class UIT_OnEventUnlocks(GameRoot game) : IUITutorialBase
{
    private const string Key = "ShowenEventUnlockTab";

    public bool CanPlayTutorial() => game.MyDB.CurrentLevel >= Globalvariables.EventsTabOpenLevel && game.SPrefs.GetInt(Key) == 0;

    public IEnumerable<Wait> StartTutorialStep(UITutorialController teacher) => [];

    public void TuronOffNew() => game.SPrefs.SetInt(Key, 1);
}
