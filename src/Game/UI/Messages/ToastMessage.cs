using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>One short line that rises over everything and is gone a moment later. A later one takes its place.</summary>
public sealed class ToastMessage : Panel
{
    private const double AnimationDuration = 0.3;
    private const double TimeOut = 0.5;
    private const float Rise = 200;

    private readonly Heading message;

    private ToastMessage(Stage stage) : base(stage.Gallery["ui/Ribbon"])
    {
        (Order, Opacity) = (int.MaxValue, 0);
        (X, Y) = (Stage.Width / 2, Stage.Height / 2);
        message = Add(new Heading(stage.Lettering, "", 56, Ink.Berry) { Anchor = new(0.5f), Room = new(760, 0), Wraps = false });
    }

    internal static void Show(Ui ui, string text)
    {
        var toast = ui.CoverLayer.Children.OfType<ToastMessage>().FirstOrDefault();
        if (toast is null)
        {
            toast = ui.CoverLayer.Add(new ToastMessage(ui.Stage));
            toast.Appear();
        }
        toast.message.Text = text;
        toast.Width = toast.message.Width + 270;
    }

    private void Appear()
    {
        Stretch = new(0, 1);
        Begin().StretchTo(1, 1, AnimationDuration / 3);
        MoveTo(X, Y - Rise, AnimationDuration);
        FadeIn(2 * AnimationDuration).Wait(TimeOut).FadeOut(AnimationDuration).Then(Remove);
    }
}
