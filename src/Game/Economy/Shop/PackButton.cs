using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The button of a free pack. After a purchase, it displays the time until the pack is available again.</summary>
public sealed class PackButton : TextButton
{
    /// <summary>A narrower button shows only an icon and the time.</summary>
    private const float MinWidthForSentence = 300;

    private readonly Ui ui;
    private readonly string id;

    /// <param name="id">The id under which the pack is bought.</param>
    /// <param name="name">The name by which tests and the driver find the button.</param>
    public PackButton(Ui ui, string id, float width = 256, string? name = null)
        : base(ui.Stage, Tint.Green, ui.Texts["Shop/Free"], width, 100)
    {
        this.ui = ui;
        this.id = id;
        Name = name ?? $"Get {id}";
        RestSeconds = 0.5;
        ui.Follow(this, Show);
    }

    private void Show()
    {
        var timeLeft = new PackCooldowns(ui.Game).Left(id);
        IsEnabled = timeLeft == TimeSpan.Zero;
        Words = IsEnabled ? ui.Texts["Shop/Free"]
            : Width < MinWidthForSentence ? Words.Join(Words.Icon(ui.Art["ui/Timer"]), " ", ui.TimeLeft(timeLeft))
            : ui.Texts["Shop/AgainIn", (Name: "0", Value: ui.TimeLeft(timeLeft))];
    }
}
