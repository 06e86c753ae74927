namespace Dornapel.Game.App;

/// <summary>The sounds of the interface around the board.</summary>
public enum UIAudioClipEnum
{
    None = -1,
    ButtonClick = 0,
    OpeningPopUp = 1,
    ClosingPopUp = 2,
    CollectingCoins = 17,
    CollectingTargets = 18,
    LoadingCurtainClose = 20,
    LoadingCurtainOpen = 21,
    LevelGoal = 22,
    BoosterMoveStart = 25,
    BoosterHit = 26,
}
