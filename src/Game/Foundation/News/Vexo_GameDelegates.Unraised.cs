namespace Dornapel.Game.Foundation;

/// <content>News that are given and that nobody tells: whoever listens to one of these waits in vain.</content>
public sealed partial class Vexo_GameDelegates
{
    public Signal OnLevelSceneLoadAfter1Second { get; } = new(log);
    public Signal onMainScenePlayBtnClicked { get; } = new(log);

    // A game of tiles beside this one, which there is not: each says which of its levels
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
