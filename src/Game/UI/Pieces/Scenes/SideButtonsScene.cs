/*
 * Shows side buttons in several states beside chips and ordinary buttons, then moves the game's
 * calendar to test the countdown. The buttons read the states array through callbacks, so
 * replacing an element later is enough to change a button.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class SideButtonsScene : UiScene
{
    protected override void Build()
    {
        const float buttonSize = 160;
        var now = Game.Calendar.Now;
        SideButtonState?[] states =
        [
            new() { EndsAt = now.AddDays(22.3), CanCollect = true, Mark = "01" },
            new() { EndsAt = now.AddMinutes(84), Progress = 0.6f, Amounts = "x60 x30" },
            new() { Caption = "Level 30", IsLocked = true },
            new() { Count = 120 },
            null,
        ];
        var buttons = states.Select((_, i) => new SideButton(Ui, $"Button {i}", "rewards/Backpack", () => states[i])).ToList();
        // The gap is 224 - 160 = 64, so that the buttons start one Pitch apart.
        Add(new Column(SideButton.Pitch - buttonSize, buttons), 140, 800);
        var ended = 0;
        var chip = new CountdownChip(Ui, now.AddMinutes(90));
        chip.Ended += () => ended++;
        Add(new Column(
            Gap.Large, chip, new CountdownChip(Ui, now.AddDays(5.3), ChipLook.Dark), new Chip(Ui, "rewards/Star", "21", ChipLook.Sunken),
            Ui.Button("Random", tint: Tint.Gold), Ui.SmallButton("Claim"), Ui.RoundButton("Add", "ui/Plus", tint: Tint.Red)), 640, 800);

        Expect("a button without a state is hidden", () => !buttons[4].IsVisible);
        Step("sleep for an hour", () => Game.Calendar.Jump(TimeSpan.FromHours(1)));
        // Of 90 minutes, 60 have been skipped. The time spent running the scene decides between a
        // text that starts with "30m" and one with "29m".
        Expect("about 30 minutes are left", () => chip.Label.Text is ['2' or '3', _, 'm', ..] && ended == 0);
        // Now 120 minutes have been skipped, which puts the end about 30 minutes in the past.
        Step("sleep for another hour", () => Game.Calendar.Jump(TimeSpan.FromHours(1)));
        Expect("the countdown has ended once", () => chip.Label.Text == "Finished" && ended == 1);
        Step("give the last button a state", () => states[4] = new() { Count = 2 });
        Expect("it is visible, and the countdown hasn't ended again", () => buttons[4].IsVisible && ended == 1);
    }
}
