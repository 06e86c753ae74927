using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The player's switches. Each is stored as soon as it is turned.</summary>
public sealed class PlayerSettings(GameRoot game, AudioController audio)
{
    private const float Half = 0.5f;

    public bool Music { get => game.SPrefs.GetFloat(DBKeys.MusicVolume) > Half; set => audio.SetMusicVolume(value ? 1 : 0); }

    public bool Sound { get => game.SPrefs.GetFloat(DBKeys.SoundVolume) > Half; set => audio.SetSfxVolume(value ? 1 : 0); }

    public bool Hints { get => IsOn(DBKeys.HintSetting); set => Turn(DBKeys.HintSetting, value); }

    public bool Notifications { get => IsOn(DBKeys.NotificationSetting); set => Turn(DBKeys.NotificationSetting, value); }

    public bool Chat
    {
        get => IsOn(DBKeys.ChatSetting);
        set
        {
            Turn(DBKeys.ChatSetting, value);
            game.Globalvariables.IsChatEnabled = value;
            game.Vexo_GameDelegates.Raise_ChatStatusChanged();
        }
    }

    private bool IsOn(string key) => game.SPrefs.GetInt(key, 1) == 1;

    private void Turn(string key, bool isOn) => game.SPrefs.SetInt(key, isOn ? 1 : 0);
}
