/*
 * Shows one house card as a popup that pauses play. Opened starts a countdown, at whose end the
 * close button appears; that button's visibility is also the record that the card was watched,
 * which BakeryAdNetwork reads on closing to decide about the reward.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// A full-screen advertisement for the bakery itself. Its close button appears after a countdown; Escape closes it sooner.
/// </summary>
public sealed class HouseAd : Popup
{
    public const int Seconds = 5;

    /// <summary>
    /// Closing with Escape during the countdown leaves this false. Hiding or showing the button for
    /// any other reason would change who gets a reward.
    /// </summary>
    public bool IsWatched => CloseButton.IsVisible;

    public Button CloseButton { get; }

    private readonly Sprite picture;
    private readonly Node[] words;
    private readonly Chip secondsChip;

    public HouseAd(Ui ui, HouseCard card) : base(ui)
    {
        FadeSeconds = 0.2;
        PausesPlay = true;
        OutlastsScenes = true;
        HidesOverflow = true;
        picture = Put(ui.Picture($"shell/HouseAd{card.Name}"), Stage.Width / 2, Stage.Height / 2);
        words =
        [
            Line(ui.Heading(Texts[$"HouseAd/{card.Name}"], TypeSize.Huge, card.HeadlineRim), 300),
            Line(ui.Heading(Texts[$"HouseAd/{card.Name}/Line"], TypeSize.Large, card.TextRim), 428),
        ];
        Put(ui.Picture("shell/Logo", 440), Stage.Width / 2, 1790);
        secondsChip = Put(new Chip(ui, "ui/Stopwatch", $"{Seconds}", ChipLook.Dark, 160), 935, 78);
        CloseButton = Put(ui.CloseButton(Close), 980, 90);
        CloseButton.IsVisible = false;

        Node Line(Label label, float y) => Put(new Fitted(label, Stage.Width - 2 * Gap.Huge, 200), Stage.Width / 2, y);
    }

    protected override void Opened()
    {
        // The countdown is tied to the result of this call, so the call has to come first.
        var untilClosed = ComeToTheFront();
        Clock.Run(CountDown(), untilClosed);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        // The slow zoom lasts exactly as long as the countdown, as both use Seconds.
        picture.Grow(1.04f, Seconds, AutoEase.Linear);
        foreach (var (i, line) in words.Index())
        {
            line.Scale = 0;
            line.Begin().Wait(0.2 + 0.25 * i).Then().Grow(1, 0.45, AutoEase.BackOut);
        }
    }

    private IEnumerable<Wait> CountDown()
    {
        // Shows 5, 4, 3, 2 and 1 for a second each, so the button comes after five seconds.
        for (var secondsLeft = Seconds; secondsLeft > 0; secondsLeft--)
        {
            secondsChip.Words = $"{secondsLeft}";
            yield return Wait.Seconds(1);
        }
        secondsChip.IsVisible = false;
        CloseButton.IsVisible = true;
        CloseButton.Scale = 0.3f;
        CloseButton.Grow(1, 0.3, AutoEase.BackOut);
    }

    private T Put<T>(T node, float x, float y) where T : Node
    {
        node.Place = new(x, y);
        return Body.Add(node);
    }
}
