/*
 * Turns stored numbers into switches: music and sound are volumes that change through the audio
 * controller, and the others are 0 or 1 under the switch's name.
 */
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The player's switches. Each change is stored at once.</summary>
public sealed class PlayerSettings(GameRoot game, AudioController audio)
{
    /// <summary>
    /// A stored volume must be above this to count as on; exactly 0.5 is off.
    /// </summary>
    private const float Half = 0.5f;

    public bool Music { get => game.SPrefs.GetFloat(DBKeys.MusicVolume) > Half; set => audio.SetMusicVolume(value ? 1 : 0); }

    public bool Sound { get => game.SPrefs.GetFloat(DBKeys.SoundVolume) > Half; set => audio.SetSfxVolume(value ? 1 : 0); }

    public bool Hints { get => IsOn(PlayerSwitch.HintSetting); set => Store(PlayerSwitch.HintSetting, value); }

    public bool Notifications { get => IsOn(PlayerSwitch.NotificationSetting); set => Store(PlayerSwitch.NotificationSetting, value); }

    public bool Chat
    {
        get => IsOn(PlayerSwitch.ChatSetting);
        set
        {
            Store(PlayerSwitch.ChatSetting, value);
            // Set before the event is raised, so that its listeners already find the new value.
            game.Globalvariables.IsChatEnabled = value;
            game.Vexo_GameDelegates.Raise_ChatStatusChanged();
        }
    }

    /// <summary>
    /// A switch that was never stored counts as on.
    /// </summary>
    private bool IsOn(PlayerSwitch which) => game.SPrefs.GetInt($"{which}", 1) == 1;

    private void Store(PlayerSwitch which, bool isOn) => game.SPrefs.SetInt($"{which}", isOn ? 1 : 0);
}
