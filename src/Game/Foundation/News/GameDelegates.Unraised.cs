/*
 * Holds two panel signals of its own and forwards the other two to the hub.
 */
namespace Dornapel.Game.Foundation;

/// <content>Members that nothing uses.</content>
public sealed partial class GameDelegates
{
    public Signal onUIPanelOpen { get; } = new(log);
    public Signal onUIPanelClose { get; } = new(log);
    /// <summary>
    /// This is the hub's own object, so listeners added here are also called when the hub raises
    /// it.
    /// </summary>
    public Signal onPlayBtnClicked => hub.onMainScenePlayBtnClicked;
    public Signal<bool> onCheatModuleActive => hub.onCheatModuleActive;

    public void RaiseonUIPanelOpen() => onUIPanelOpen.Raise();
    public void RaiseonUIPanelClose() => onUIPanelClose.Raise();
    public void RaiseOnPlayBtnClicked() => hub.RaiseOnPlayBtnClicked();
    public void Raise_OnCheatModuleActive(bool isOn) => hub.Raise_OnCheatModuleActive(isOn);
}
