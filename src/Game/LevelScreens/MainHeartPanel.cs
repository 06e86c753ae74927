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

    public MainHeartPanel(Ui ui, HeartRefillTimer lives, int coins) : base(ui, ui.Texts["Lives/Title"], height: 850)
    {
        var art = Stage.Gallery;
        Add(new ScoreText(Stage, art["rewards/Coin"], coins) { Place = new(300, 74) });
        var heart = Body.Add(new Sprite(art["rewards/Life"]) { Place = new(450, 270), Size = new(300) });
        heart.Add(new Heading(Stage.Lettering, "0", 140, Colour.Of("#75051f")) { Anchor = new(0.5f), Y = -14 });
        Body.Add(new Label(Stage.Lettering, Stage.Texts["Lives/Next"], 46) { Place = new(450, 458), Colour = Ink.Caramel });
        var time = Body.Add(new Label(Stage.Lettering, "", 84) { Place = new(450, 530), Colour = Ink.Cocoa });
        FillButton = Body.Add(new TextButton(Stage, Tint.Green, Stage.Texts["Lives/FillUp", lives.CoinAmoutForLife], 620, 160, art["rewards/Coin"])
        {
            Place = new(450, 694),
            Rest = 1,
        });
        FillButton.Pressed += () =>
        {
            if (lives.AddLifes()) Close();
            else FillButton.Begin().Shake(14, 0.35);
        };
        Stage.Clocks.Real.Run(Follow(), Life);

        IEnumerable<Wait> Follow()
        {
            while (!lives.CanPlay)
            {
                time.Text = TimeUtils.SecondsToString((long)Math.Ceiling(lives.Left.TotalSeconds));
                yield return Wait.Seconds(0.25);
            }
            Close();
        }
    }
}
