namespace Dornapel.Game.UI;

/// <summary>A popup of the <see cref="PopupManager"/> that shows or edits people and teams.</summary>
public interface IPopupView
{
    /// <summary>People and teams have been fetched anew: show them as they are now.</summary>
    void UpdatePopup();

    /// <summary>Keep what the player has entered.</summary>
    void SaveData()
    {
    }
}
