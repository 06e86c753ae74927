/*
 * Shows the question with two answers, each a star above a button. A button runs the callback
 * given for its answer and then closes the panel. The constructor keeps both stars, so that Opened
 * can start their endless animations.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Asks whether the player likes the game.</summary>
public sealed class Vexo_RateUs : Dialog
{
    private const float StarSize = 250;

    private readonly Sprite happy;
    private readonly Sprite sad;

    /// <param name="goodRating">Called while the panel is still open, like <paramref name="poorRating"/>.</param>
    public Vexo_RateUs(GameApp app, Action goodRating, Action poorRating) : base(app.Ui, app.Ui.Texts["Rate/Title"], width: 920)
    {
        Name = "RateUs";
        SetFigure("characters/BakerHappy", 560, hiddenHeight: -20);
        sad = Ui.Picture("shell/RateStarSad", StarSize);
        happy = Ui.Picture("shell/RateStar", StarSize);
        Content.Put(
            Ui.Text(Texts["Rate/Question"]),
            new Row(Gap.Medium, Answer(sad, "Rate/Poor", Tint.Blue, poorRating), Answer(happy, "Rate/Good", Tint.Green, goodRating)),
            app.LiveSupportButton());
    }

    protected override void Opened()
    {
        // The sad star sways between -5 and 5, while the happy one waits, squashes, springs back
        // and hops on the spot.
        sad.RotateTo(-5, 1.1, AutoEase.SineInOut).Then().RotateTo(5, 1.1, AutoEase.SineInOut).Loop();
        happy.Begin().Wait(0.7).Then().ScaleTo(1.08f, 0.9f, 0.12).Then().ScaleTo(1, 1, 0.1).JumpTo(0, 0, height: 44, 0.42).Loop();
    }

    private Column Answer(Sprite star, string key, Tint tint, Action rate)
    {
        // The star moves inside a square of fixed size, which holds its place above the button.
        var place = new Node { Size = new(StarSize) };
        place.Add(star).Anchor = new(0.5f);
        return new(Gap.Medium, place, Ui.Button(Texts[key], () =>
        {
            // Runs before Close, so that a help panel opened by a poor answer is already there
            // when Closed is raised.
            rate();
            Close();
        }, tint, width: 386));
    }
}
