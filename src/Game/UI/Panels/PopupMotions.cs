/*
 * Starts the motions with which a popup's body enters and leaves. Popup calls In after it has made
 * the body opaque and laid out its parts, and Out as it closes. Nothing is kept here between
 * calls, since the body itself carries its scale, opacity and place. Popup.Close uses the length
 * that Out returns to time its other fades and its removal.
 */
using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>How the body of a <see cref="Popup"/> moves, for each <see cref="SelectPopupAnimation"/>.</summary>
internal static class PopupMotions
{
    private const float StartOpacity = 0.1f;
    private const double VanishSeconds = 0.08;

    public static void In(Node body, SelectPopupAnimation animation, double seconds)
    {
        switch (animation)
        {
            case SelectPopupAnimation.Pop:
                body.Scale = 0.49f;
                body.Grow(1.15f, 0.2).Then().Shrink(1, 0.13);
                break;
            case SelectPopupAnimation.Scale:
                OnlyPanelMildScaleEffect(body);
                break;
            case SelectPopupAnimation.Fade:
                // Popup.Appear has just set the opacity to 1, so it has to be lowered again before
                // the fade.
                body.Opacity = StartOpacity;
                body.FadeIn(seconds);
                break;
            default:
                if (Distance(animation) is not { } distance) break;
                // The resting place is read before the shift. With MoveTopToBottom, Y starts one
                // stage height smaller and ends at rest.
                var rest = body.Place;
                body.Place -= distance;
                body.MoveTo(rest.X, rest.Y, seconds);
                break;
        }
    }

    /// <returns>The length of the motion, in seconds.</returns>
    public static double Out(Node body, SelectPopupAnimation animation, double seconds)
    {
        switch (animation)
        {
            case SelectPopupAnimation.Pop:
                return body.Shrink(0.3f, VanishSeconds).FadeOut(VanishSeconds).Length;
            case SelectPopupAnimation.Scale:
                return body.Grow(1.15f, 0.12).Then().Shrink(0.3f, VanishSeconds).FadeOut(VanishSeconds).Length;
            case SelectPopupAnimation.JustInside:
                // Grow and Shrink take target scales, so each part's own scale is multiplied in: a
                // part at 0.8 goes to 0.92, then to 0.24.
                foreach (var part in body.Children)
                    part.Grow(1.15f * part.Scale, 0.03).Then().Shrink(0.3f * part.Scale, VanishSeconds);
                return body.Begin().Wait(0.03).FadeOut(VanishSeconds).Length;
            case SelectPopupAnimation.Fade:
                return body.FadeOut(seconds).Length;
            default:
                // A slide leaves in the direction in which it entered. None gives 0, at which
                // Popup.Close removes the popup at once.
                return Distance(animation) is { } distance ? body.Begin().MoveBy(distance.X, distance.Y, seconds).Length : 0;
        }
    }

    public static Motion OnlyPanelMildScaleEffect(Node body)
    {
        body.Scale = 1;
        return body.Begin().GrowThrough([(1.03f, 0.1), (1, 0.1), (1.01f, 0.1), (1, 0.1)]);
    }

    /// <summary>The distance and direction of a slide. Null for all other animations.</summary>
    private static Vector2? Distance(SelectPopupAnimation animation) => animation switch
    {
        SelectPopupAnimation.MoveTopToBottom => new(0, Stage.Height),
        SelectPopupAnimation.MoveBottomToTop => new(0, -Stage.Height),
        SelectPopupAnimation.MoveLeftToRight => new(Stage.Width, 0),
        SelectPopupAnimation.MoveRightToLeft => new(-Stage.Width, 0),
        _ => null,
    };
}
