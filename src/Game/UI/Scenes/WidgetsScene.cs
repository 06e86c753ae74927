/*
 * Shows the small animated widgets together: turning pictures, a flip-book, recoloured pictures, a
 * padlock, text effects and particles. Some start while the scene is built, the others together in
 * one step. The checks cover the flip-book, the box and the padlock; the rest is there to be
 * looked at.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class WidgetsScene : UiScene
{
    protected override void Build()
    {
        var star = Picture("rewards/Star");
        var coin = Picture("rewards/Coin");
        var arrows = Picture("ui/Refresh");
        var flipBook = Picture("drops/RedColor");
        var box = Picture("obstacles/SimpleBox2");
        var coinBunch = Picture("rewards/CoinBunch");
        var blue = Recoloured();
        var grey = Recoloured();
        blue.HueShift = 220;
        grey.DoGrayScale();
        var padlock = new LockUnlockAnimation(Ui, 200);
        var word = new Vexo_TestAnimate(Ui, "So sweet!", TypeSize.Huge, Ink.Berry) { LetterGap = 0.05 };
        var button = new TextButton(Stage, Tint.Green, "Shiny", 520, 160);
        // The shine is 16 smaller than the button in both directions, so 520 by 160 becomes 504 by
        // 144.
        button.Add(new ImageShineController(Ui, button.Size - new System.Numerics.Vector2(16), 72));
        // At three in a line, the nine pictures make three full lines.
        Add(new Column(
            Gap.Huge,
            new WarpTextEffect(Stage.Lettering, "Fresh from the oven", TypeSize.Title, Ink.Berry) { CurveScale = 160 },
            new Row(Gap.Large, star, coin, arrows, flipBook, box, coinBunch, blue, grey, padlock) { MaxPerLine = 3 },
            word,
            button), 540, 960);
        // As a child anchored at the middle of the coins, the sparks stay with them wherever the
        // row puts them.
        var sparks = coinBunch.Add(new ClickParticlePlayer(Ui) { Anchor = new(0.5f) });
        var wrong = Add(new ClickWrongParticle(Ui), 0, 0);
        star.Rotate();
        coin.Rotate(axis: Vexo_RotateAround.RotationAxis.Y);
        word.AnimateText();
        new FramesScript(flipBook, [flipBook.Picture, Ui.Art["drops/GreenColor"], Ui.Art["drops/BlueColor"]], secondsAFrame: 0.4)
            .PlayFrameAnimation();
        var isUnlocked = false;

        // At 0.4 seconds a picture, the third is shown from 0.8 to 1.2 seconds.
        Expect("after a second, the flip-book is at its third picture", () => flipBook.Picture == Ui.Art["drops/BlueColor"]);
        Step("start every animation", () =>
        {
            arrows.OnRerollIconClicked();
            box.StartAnimation();
            // The five clicks come in the same moment, so each but the first meets a bump that has
            // hardly begun.
            for (var i = 0; i < 5; i++) coinBunch.DoClickWithParticle(sparks, ClickAnimation.Sizes.Size5);
            wrong.PlayWrongParticleOnBlock(540, 1700, withRing: true);
            padlock.PerformUnlockAnimation(() => isUnlocked = true);
        });
        Step("wait", () => AdvanceTime(0.6));
        Expect("the padlock is gone, and the box looks as before", () => isUnlocked && !padlock.IsVisible && box.Tint == default);
        // The callback clears the flag that unlocking has set, so the next check proves that this
        // callback came as well.
        Step("lock again", () => padlock.PurformLockAnimation(() => isUnlocked = false));
        Expect("the padlock is back", () => !isUnlocked && padlock.IsVisible);
    }

    private Sprite Picture(string name) => new(Ui.Art[name]) { Size = new(200) };

    /// <summary>
    /// Both pictures are children of one node, so a change of hue or the grey is set once for the
    /// pair.
    /// </summary>
    private ColorChangeScript Recoloured()
    {
        var merged = new ColorChangeScript { Size = new(200) };
        merged.Add(Picture("rewards/Life")).Anchor = new(0.5f);
        // An anchor of 0.75 puts the star at 150 of 200 in both directions, over the lower right
        // part of the larger picture.
        merged.Add(new Sprite(Ui.Art["rewards/Star"]) { Size = new(90), Anchor = new(0.75f) });
        return merged;
    }
}
