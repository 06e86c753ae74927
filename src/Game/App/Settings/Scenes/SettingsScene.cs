/*
 * Tries the General tab: switches the music and the hints off, opens the terms, and checks the
 * mixer, the stored value and the replaced browser.
 */
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App.Scenes;

public sealed class SettingsScene : ShellScene
{
    protected override void Build()
    {
        // Must come first, because a door that no feature has connected doesn't open.
        PlugAll();
        App.Doors.Open(Door.Settings);

        Step("switch the music off", () => Press("Music"));
        Expect("only the music is off", () => App.Audio.Mixer.Music.Volume == 0 && App.Audio.IsFxEnabled);
        Step("switch the hints off", () => Press("Hints"));
        Expect("it is stored", () => Game.SPrefs.GetInt(DBKeys.HintSetting) == 0);
        Step("read the terms", () => Press("Terms"));
        Expect("the browser shows the page for terms and privacy",
            () => Outside.Pages is [var page] && page.EndsWith("PrivaryPolicyLink", StringComparison.Ordinal));
    }
}
