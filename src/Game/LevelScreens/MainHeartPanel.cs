/*
 * Shows the time until the next life and sells a refill. It closes either when AddLifes accepts
 * the purchase or when Follow, which looks four times a second, finds that the player can play. It
 * reports no result, so the opener checks the lives after it has closed, as LevelRun does.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>No life is left: the player waits for one, or fills them all up for coins. It closes as soon as there is one.</summary>
public sealed class MainHeartPanel : Dialog
{
    public TextButton FillButton { get; }

    public MainHeartPanel(Ui ui, HeartRefillTimer lives) : base(ui, ui.Texts["Lives/Title"])
    {
        var art = Stage.Gallery;
        Add(new RewardCounter(ui, RewardTypes.Coin) { Place = new(300, 74) });
        var heart = ui.Picture("rewards/Life", 300);
        heart.Add(ui.Heading("0", TypeSize.Huge, Theme.Red)).Anchor = new(0.5f, 0.45f);
        var time = ui.Text("", TypeSize.Title);
        FillButton = new(Stage, Tint.Green, Texts["Lives/FillUp", lives.CoinAmoutForLife], 620, 160, art["rewards/Coin"]) { Rest = 1 };
        Content.Put(heart, new Column(0, ui.Caption(Texts["Lives/Next"]), time), FillButton);
        FillButton.Pressed += () =>
        {
            if (lives.AddLifes()) Close();
            else FillButton.Begin().Shake(14, 0.35);
        };
        Stage.Clocks.Real.Run(Follow(), Life);

        IEnumerable<Wait> Follow()
        {
            // If there is a life from the start, the loop is skipped and the panel closes at once.
            while (!lives.CanPlay)
            {
                // Rounded up, so 0.4 seconds left reads as 1 and not 0.
                time.Text = TimeUtils.SecondsToString((long)Math.Ceiling(lives.Left.TotalSeconds));
                yield return Wait.Seconds(0.25);
            }
            Close();
        }
    }
}
