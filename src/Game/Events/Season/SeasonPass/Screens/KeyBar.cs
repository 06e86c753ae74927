using Dornapel.Game.Economy;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// The keys towards the next step, with that step's number at the end. After the last step, the Bonus Bank takes the number's place. Once
/// the bank is closed, further keys bring nothing, and the bar stays full.
/// </summary>
public sealed class KeyBar : Node
{
    public ProgressBar seasonPassProgressFill { get; }

    public Label currentPassProgressText { get; }

    /// <summary>The number of the next step, or the bank.</summary>
    public Node seasonPassIndexTextParent { get; }

    private readonly Ui ui;

    public KeyBar(Ui ui, float width)
    {
        this.ui = ui;
        Size = new(width, 110);
        seasonPassProgressFill = Add(new ProgressBar(ui.Stage, width - 110, ProgressFill.Green)).At(0.5f, 0.5f);
        currentPassProgressText = Add(ui.Heading("", TypeSize.Body)).At(0.5f, 0.5f);
        Add(ui.Picture(Vexo_VerirEduzController.KeyPicture, 116)).At(0, 0.5f, 50);
        seasonPassIndexTextParent = Add(new Node { Size = new(116) }).At(1, 0.5f, -58);
    }

    public void RefreshUI(Vexo_VerirEduzPanelUIData shown)
    {
        seasonPassProgressFill.Value = shown.Chest.IsClosed ? 1 : shown.State.Share;
        if (shown.Chest.IsClosed) currentPassProgressText.Text = "";
        else ShowKeys(shown.seasonPassProgress, shown.nextSeasonPassProgressTarget);
        RefreshPassTargetUI(shown);
    }

    public void ShowKeys(int keys, int target) => currentPassProgressText.Words = $"{keys}/{target}";

    public void RefreshPassTargetUI(Vexo_VerirEduzPanelUIData shown)
    {
        ResetSeasonPassTargetUI();
        var isBank = shown.isSeasonPassCoinsChestActive;
        var picture = isBank ? ui.Picture("season/BonusBank", 128) : ui.Picture("season/PassStepReached", 116);
        seasonPassIndexTextParent.Add(picture).At(0.5f, 0.5f);

        if (shown.Chest.IsClosed)
            seasonPassIndexTextParent.Add(ui.Picture("ui/Checkmark", 72)).At(0.8f, 0.8f);
        else if (isBank)
            seasonPassIndexTextParent.Add(ui.Heading($"{shown.nextCoinChestRewardTarget}", TypeSize.Small, Theme.Purple)).At(0.5f, 0.92f);
        else
            seasonPassIndexTextParent.Add(ui.Heading($"{shown.nextSeasonPassRewardIndex}", TypeSize.Body + 4, Theme.Pink)).At(0.5f, 0.49f);
    }

    private void ResetSeasonPassTargetUI()
    {
        foreach (var old in seasonPassIndexTextParent.Children.ToList()) old.Remove();
    }
}
