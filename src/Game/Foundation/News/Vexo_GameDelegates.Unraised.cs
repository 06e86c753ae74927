namespace Dornapel.Game.Foundation;

/// <content>Signals that nothing in the game raises.</content>
public sealed partial class Vexo_GameDelegates
{
    public Signal OnLevelSceneLoadAfter1Second { get; } = new(log);
    public Signal onMainScenePlayBtnClicked { get; } = new(log);

    // Signals of a tile-matching game that doesn't exist here. The int is the number of the level.
    public Signal<int> onTileMatchLevelStart { get; } = new(log);
    public Signal<int> onTileMatchLevelWin { get; } = new(log);
    public Signal<int> onTileMatchLevelFailed { get; } = new(log);
    public Signal<(int LevelNo, bool useADs)> onTileMatchLevelUseSecondChance { get; } = new(log);

    public void Raise_OnLevelSceneLoadAfter1Second() => OnLevelSceneLoadAfter1Second.Raise();
    public void RaiseOnPlayBtnClicked() => onMainScenePlayBtnClicked.Raise();
    public void RaiseOnTileMatchLevelStart(int level) => onTileMatchLevelStart.Raise(level);
    public void RaiseOnTileMatchLevelWin(int level) => onTileMatchLevelWin.Raise(level);
    public void RaiseOnTileMatchLevelFailed(int level) => onTileMatchLevelFailed.Raise(level);
    public void RaiseOnTileMatchUseSecondChance(int level, bool useADs) => onTileMatchLevelUseSecondChance.Raise((level, useADs));
}
