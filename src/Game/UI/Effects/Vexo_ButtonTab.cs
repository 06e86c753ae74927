using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Makes tabs of any buttons: the chosen one gives its place to a look of its own. The first is chosen at the start.</summary>
public sealed class Vexo_ButtonTab
{
    /// <summary>The number of the chosen tab, or -1; also when it was chosen already.</summary>
    public event Action<int>? OnSelectButton;

    private readonly List<(Button Unselected, Node Selected)> allSelectionButtons;

    public Vexo_ButtonTab(params IEnumerable<(Button Unselected, Node Selected)> allSelectionButtons)
    {
        this.allSelectionButtons = [.. allSelectionButtons];
        foreach (var (button, _) in this.allSelectionButtons) button.Pressed += () => OnSelection(button);
        ResetTabsToDefault();
    }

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
