namespace Dornapel.Game.UI;

/// <summary>A popup of the <see cref="PopupManager"/> that shows or edits players and teams.</summary>
public interface IPopupView
{
    /// <summary>Shows the current state of the players and teams, which were loaded again.</summary>
    void UpdatePopup();

    /// <summary>Keeps what the player has entered.</summary>
    void SaveData()
    {
    }
}
