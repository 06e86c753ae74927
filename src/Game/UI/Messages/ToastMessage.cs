/*
 * Shows one short text in the cover layer for a time that grows with its length. Show reuses a
 * toast that isn't leaving, or adds one and calls Appear, which starts the entrance and Leave.
 * Show and Leave share leavesAt: Show can move it later, and Leave waits for it, then sets
 * isLeaving, so that the next text gets a new toast.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A short text that rises over everything, and disappears when the player has had time to read it. A new text replaces it.
/// </summary>
public sealed partial class ToastMessage : Column
{
    public const string Offline = GameUtilities.OfflineMessage;
    public const string AdsNotReady = "Ads Not Ready. Please try again.";
    public const string PleaseWait = "Please wait for sometime...";

    private const double AnimationDuration = 0.3;
    private const double MinSecondsAtRest = 0.5;
    private const double SecondsToReadLetter = 0.05;
    private const float Rise = 200;

    public string Text => message.Text;

    private readonly Heading message;
    private double leavesAt;
    private bool isLeaving;

    private ToastMessage(Stage stage) : base(Gap.None)
    {
        Order = int.MaxValue;
        Opacity = 0;
        Place = stage.Root.Size / 2;
        MaxWidth = 980;
        Corner = 56;
        Fill = Colour.Of("#4a1548f4");
        Border = Colour.Of("#ffd9a0");
        Padding = new(Gap.Large, Gap.Medium);
        message = Add(new Heading(stage.Lettering, "", TypeSize.Large, rim: Colour.Of("#2a0a30")));
    }

    internal static void Show(Ui ui, Words text)
    {
        var toast = ui.CoverLayer.Children.OfType<ToastMessage>().FirstOrDefault(shown => !shown.isLeaving);
        if (toast is null)
        {
            toast = ui.CoverLayer.Add(new ToastMessage(ui.Stage));
            // Must run before leavesAt is raised below, because Appear overwrites it.
            toast.Appear();
            ui.Stage.Sound("Toast");
        }
        toast.message.Words = text;
        // Max only extends the stay: 40 letters ask for 0.3 + 2 = 2.3 seconds, but 10 ask for 0.8,
        // so a new toast keeps the 1.1 from Appear.
        toast.leavesAt = Math.Max(toast.leavesAt, toast.Clock.Now + AnimationDuration + SecondsToReadLetter * toast.Text.Length);
    }

    private void Appear()
    {
        Stretch = new(0, 1);
        Begin().ScaleTo(1, 1, AnimationDuration / 3);
        MoveTo(X, Y - Rise, AnimationDuration);
        FadeIn(2 * AnimationDuration);
        leavesAt = Clock.Now + 2 * AnimationDuration + MinSecondsAtRest;
        Clock.Run(Leave(), Life);
    }

    /// <summary>
    /// Checks the time again after each wait, because Show may have moved leavesAt meanwhile.
    /// </summary>
    private IEnumerable<Wait> Leave()
    {
        while (Clock.Now < leavesAt) yield return Wait.Seconds(leavesAt - Clock.Now);
        isLeaving = true;
        FadeOut(AnimationDuration).Then(Remove);
    }
}
