using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The motions and pieces that the mini-games share.</summary>
internal static class Props
{
    public static T Put<T>(this Node parent, T node, float x, float y) where T : Node
    {
        node.Place = new(x, y);
        return parent.Add(node);
    }

    /// <summary>Grows the node from nothing to its size, with a small overshoot.</summary>
    public static NodeMotion Pop(this Node node, double wait = 0, double seconds = 0.22, Action? begins = null)
    {
        var size = node.Scale;
        node.Scale = 0;
        return node.Begin().Wait(wait).Then(() => begins?.Invoke())
            .GrowThrough([(size * 1.18f, seconds), (size * 0.94f, seconds / 2), (size, seconds / 2)]);
    }

    /// <summary>Squashes the node, as at the end of a fall.</summary>
    public static NodeMotion Squash(this NodeMotion motion) =>
        motion.Then().ScaleTo(1.14f, 0.84f, 0.07).Then().ScaleTo(0.96f, 1.05f, 0.09).Then().Grow(1, 0.08);

    /// <summary>Swings the node to and fro, less each time.</summary>
    /// <param name="swing">The seconds of each swing.</param>
    public static NodeMotion Wobble(this NodeMotion motion, float degrees, double swing = 0.07)
    {
        foreach (var share in (float[])[1, -0.9f, 0.7f, -0.45f, 0]) motion.RotateTo(degrees * share, swing, AutoEase.SineInOut).Then();
        return motion;
    }

    /// <summary>Golden text on a picture.</summary>
    public static Heading Golden(this Ui ui, Words words, float size, Theme? on = null)
    {
        var label = ui.Heading(words, size, on);
        label.Colour = Ink.Gold;
        label.Wraps = false;
        return label;
    }
}
