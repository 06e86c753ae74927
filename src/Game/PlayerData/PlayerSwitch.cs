namespace Dornapel.Game.PlayerData;

/// <summary>
/// The switches of the settings, by the keys that they are stored under. They belong to this device: who deletes his data or gets
/// another save finds them as he has left them.
/// </summary>
public enum PlayerSwitch
{
    HintSetting,
    NotificationSetting,
    ChatSetting,
}
