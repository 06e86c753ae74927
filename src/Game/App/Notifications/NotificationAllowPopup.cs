using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Asks whether the game may show reminders.</summary>
public sealed class NotificationAllowPopup : Dialog
{
    /// <summary>Whether the player has agreed. Closing the panel in any other way postpones the question.</summary>
    public bool IsTurnedOn { get; private set; }

    private readonly Sprite bell;

    /// <param name="reward">Null if the player already has it.</param>
    public NotificationAllowPopup(Ui ui, RewardList? reward) : base(ui, ui.Texts["Settings/Notifications"], Theme.Orange)
    {
        Name = "Notifications";
        const float gapBelowBell = 70;
        bell = SetFigure("shell/Bell", 320, hiddenHeight: -gapBelowBell);
        var textWithReward = reward is null ? null : ui.Inset(
            ui.Caption(Texts["Notify/Reward"]), new Fitted(new RewardGrid(ui, reward, maxItemCountInRow: 3), 360, 340));
        Content.Put(ui.Text(Texts["Notify/Question"]), textWithReward, ui.MainButton(Texts["Notify/TurnOn"], TurnOnClick));
    }

    protected override void Opened() =>
        bell.Begin().Wait(1).Then().RotateTo(-14, 0.1).Then().RotateTo(12, 0.16).Then().RotateTo(0, 0.5, AutoEase.BackOut).Loop();

    private void TurnOnClick()
    {
        IsTurnedOn = true;
        Close();
    }
}
