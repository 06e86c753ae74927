using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Lets buttons bounce like jelly.</summary>
public static class NewButtonClickEffectScript
{
    public enum ClickEffectType
    {
        /// <summary>Small, then large.</summary>
        ClickEffect2,

        /// <summary>Wide, then tall.</summary>
        ClickEffect1,

        /// <summary>Very wide, then a little tall.</summary>
        ClickEffect3,

        /// <summary>Tall, then wide.</summary>
        ClickEffect4,
    }

    public enum ClickDetectType
    {
        None,
        OnClick,
        OnPointerDown,
    }

    /// <summary>The shapes of each <see cref="ClickEffectType"/>, in the order of the enum.</summary>
    private static readonly (Vector2 First, Vector2 Second, double StepSeconds, double ReturnSeconds)[] Shapes =
    [
        (new(0.8f, 0.8f), new(1.1f, 1.1f), 0.15, 0.15),
        (new(1.1f, 0.85f), new(0.85f, 1.2f), 0.16, 0.15),
        (new(1.25f, 0.85f), new(0.85f, 1.05f), 0.17, 0.2),
        (new(0.85f, 1.1f), new(1.2f, 0.85f), 0.16, 0.15),
    ];

    /// <summary>Lets a button bounce whenever it is used, and logs its listeners at each press.</summary>
    /// <param name="animatableObject">The node that bounces instead of the button.</param>
    public static T WithClickEffect<T>(
        this T button, Ui ui, ClickEffectType choosenClickEffectType = ClickEffectType.ClickEffect2,
        ClickDetectType when = ClickDetectType.OnClick, Node? animatableObject = null) where T : Button
    {
        if (when == ClickDetectType.OnPointerDown) button.Touched += Bounce;
        if (when == ClickDetectType.OnClick) button.Pressed += Bounce;
        button.Pressed += LogButtonClick;
        return button;

        void Bounce() => (animatableObject ?? button).DirectPlayClickEffect(ui, choosenClickEffectType);

        void LogButtonClick() => ui.Stage.Log.Debug($"{button} has the listeners {string.Join(", ", button.Listeners)}");
    }

    /// <summary>Lets a node bounce once, even while the level is paused.</summary>
    public static Motion DirectPlayClickEffect(this Node node, Ui ui, ClickEffectType choosenClickEffectType)
    {
        var (first, second, stepSeconds, returnSeconds) = Shapes[(int)choosenClickEffectType];
        return node.Begin(ui.Stage.Clocks.Real)
            .ScaleTo(first.X, first.Y, stepSeconds).Then().ScaleTo(second.X, second.Y, stepSeconds).Then().Grow(1, returnSeconds);
    }
}
