using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Turns buttons into tabs. The chosen tab, initially the first, shows another node in place of its button.</summary>
public sealed class Vexo_ButtonTab
{
    /// <summary>Raised with the index of the chosen tab, or -1 for none. Also raised if that tab was chosen already.</summary>
    public event Action<int>? OnSelectButton;

    private readonly List<(Button Unselected, Node Selected)> allSelectionButtons;

    public Vexo_ButtonTab(params IEnumerable<(Button Unselected, Node Selected)> allSelectionButtons)
    {
        this.allSelectionButtons = [.. allSelectionButtons];
        foreach (var (button, _) in this.allSelectionButtons) button.Pressed += () => OnSelection(button);
        ResetTabsToDefault();
    }

    /// <summary>Chooses the tab of a button, or none if it is null.</summary>
    public void OnSelection(Button? button)
    {
        foreach (var (buttonUnSelected, buttonSelected) in allSelectionButtons)
        {
            buttonSelected.IsVisible = buttonUnSelected == button;
            buttonUnSelected.IsVisible = buttonUnSelected != button;
        }
        OnSelectButton?.Invoke(allSelectionButtons.FindIndex(tab => tab.Unselected == button));
    }

    public void ResetTabsToDefault() => OnSelection(allSelectionButtons.FirstOrDefault().Unselected);
}
