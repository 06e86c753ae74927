namespace Dornapel.Game.Foundation;

/// <content>Signals that the game doesn't raise under these names. The testers' tools and the popups use the other hub.</content>
public sealed partial class GameDelegates
{
    public Signal onUIPanelOpen { get; } = new(log);
    public Signal onUIPanelClose { get; } = new(log);
    public Signal onPlayBtnClicked => hub.onMainScenePlayBtnClicked;
    public Signal<bool> onCheatModuleActive => hub.onCheatModuleActive;

    public void RaiseonUIPanelOpen() => onUIPanelOpen.Raise();
    public void RaiseonUIPanelClose() => onUIPanelClose.Raise();
    public void RaiseOnPlayBtnClicked() => hub.RaiseOnPlayBtnClicked();
    public void Raise_OnCheatModuleActive(bool isOn) => hub.Raise_OnCheatModuleActive(isOn);
}
