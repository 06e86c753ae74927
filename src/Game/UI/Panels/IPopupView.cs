namespace Dornapel.Game.UI;

/// <summary>A popup of the <see cref="PopupManager"/> that shows or edits players and teams.</summary>
public interface IPopupView
{
    /// <summary>Shows the players and teams as they are now. Called when they have been loaded again.</summary>
    void UpdatePopup();

    /// <summary>Stores what the player has entered.</summary>
    void SaveData()
    {
    }
}
