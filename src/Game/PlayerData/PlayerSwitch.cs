namespace Dornapel.Game.PlayerData;

/// <summary>
/// The switches of the settings, named by their keys. They belong to the device, and stay when the player deletes their data or loads
/// another save.
/// </summary>
public enum PlayerSwitch
{
    HintSetting,
    NotificationSetting,
    ChatSetting,
}
