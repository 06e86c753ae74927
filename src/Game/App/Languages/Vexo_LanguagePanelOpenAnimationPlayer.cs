/*
 * Offers the language panel on the home screen while its flag is 0, the level is below a limit and
 * at least two languages have readable tables.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Lets a new player choose their language, once.</summary>
internal sealed class Vexo_LanguagePanelOpenAnimationPlayer(GameRoot game, LocalizationManager languages, Func<Popup> open)
    : BaseLevelSceneStartAnimation
{
    /// <summary>
    /// The languages are checked last, because GetLanguages reads all the tables.
    /// </summary>
    public override bool CheckForAnimationPlay() => game.SPrefs.GetInt(DBKeys.IsShowedLanguagePopup) == 0
        && game.MyDB.CurrentLevel < Globalvariables.ShowLanguagePanelBefore && languages.GetLanguages().Count > 1;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        // Set before the panel opens, so closing it without OK also counts as asked.
        game.SPrefs.SetInt(DBKeys.IsShowedLanguagePopup, 1);
        open().Closed += actionToCallOnAnimationOver;
    }
}
