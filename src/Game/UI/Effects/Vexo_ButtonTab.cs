using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Makes tabs of any buttons: the chosen one gives its place to a look of its own. The first is chosen at the start.</summary>
public sealed class Vexo_ButtonTab
{
    /// <summary>The number of the chosen tab, or -1; also when it was chosen already.</summary>
    public event Action<int>? OnSelectButton;

    private readonly List<(Button Unselected, Node Selected)> tabs;

    public Vexo_ButtonTab(params IEnumerable<(Button Unselected, Node Selected)> tabs)
    {
        this.tabs = [.. tabs];
        foreach (var (button, _) in this.tabs) button.Pressed += () => OnSelection(button);
        ResetTabsToDefault();
    }

    public void OnSelection(Button? button)
    {
        foreach (var (unselected, selected) in tabs)
            (selected.IsVisible, unselected.IsVisible) = (unselected == button, unselected != button);
        OnSelectButton?.Invoke(tabs.FindIndex(tab => tab.Unselected == button));
    }

    public void ResetTabsToDefault() => OnSelection(tabs.FirstOrDefault().Unselected);
}
