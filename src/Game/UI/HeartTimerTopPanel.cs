/*
 * Draws a counter plate with a heart, the number of lives and a time, and keeps them current by
 * polling. The constructor builds the nodes and starts Follow on the real clock, bound to the
 * panel's Life. Follow then reads the timer four times a second and rewrites the texts and the
 * picture.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The player's lives, and how long the next one takes.</summary>
public sealed class HeartTimerTopPanel : Node
{
    private readonly HeartRefillTimer lives;
    private readonly Stage stage;
    private readonly Sprite heart;
    private readonly Heading number;
    private readonly Label time;

    public HeartTimerTopPanel(Stage stage, HeartRefillTimer lives)
    {
        (this.stage, this.lives) = (stage, lives);
        var plate = Add(new Panel(stage.Gallery["ui/Counter"]) { Pivot = default, Width = 300 });
        Size = plate.Size;
        time = Add(new Label(stage.Lettering, "", 46) { Anchor = new(0.5f), X = 20, Colour = Ink.Cocoa });
        heart = Add(new Sprite(stage.Gallery["rewards/Life"]) { Anchor = new(0, 0.5f), X = 34, Size = new(112) });
        number = heart.Add(new Heading(stage.Lettering, "", 54, Colour.Of("#75051f")) { Anchor = new(0.5f), Y = -6 });
        stage.Clocks.Real.Run(Follow(), Life);
    }

    private IEnumerable<Wait> Follow()
    {
        while (true)
        {
            var count = lives.Lives;
            // Unlimited lives blank the number and change the picture, but the time below still
            // follows Left.
            number.Text = lives.IsUnlimited ? "" : $"{count}";
            heart.Picture = stage.Gallery[lives.IsUnlimited ? "rewards/UnlimitedLife" : "rewards/Life"];
            // Rounding up keeps the countdown above zero while time remains: 0.2 seconds count as
            // 1.
            time.Text = lives.Left > TimeSpan.Zero ? TimeUtils.SecondsToString((long)Math.Ceiling(lives.Left.TotalSeconds)) : stage.Texts["Lives/Full"];
            yield return Wait.Seconds(0.25);
        }
    }
}
