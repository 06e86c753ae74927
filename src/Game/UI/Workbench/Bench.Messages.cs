using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

// Hints under the mouse, and toasts.
public sealed partial class Bench
{
    public const double HintDelay = 0.35;

    /// <summary>The middle of the lower edge of the newest toast.</summary>
    public Vector2 ToastPlace { get; set; } = new(1000, 1012);

    /// <summary>The button under the mouse.</summary>
    public BenchButton? Hovered { get; private set; }

    public event Action? HoverChanged;

    private readonly List<(Node Node, string Text)> levelEditorToasts = [];
    private Node? hint;

    /// <summary>Shows a message that rises and fades out. Does nothing while the same message is still shown.</summary>
    public void ShowToast(Words message, ToastMessageType type = ToastMessageType.Info)
    {
        levelEditorToasts.RemoveAll(toast => toast.Node.Life.HasEnded);
        if (levelEditorToasts.Exists(toast => toast.Text == message.ToString())) return;
        var toastMessageText = Prose(message, BenchInk.Text);
        toastMessageText.FontSize = Usual;
        var sign = Icon(type == ToastMessageType.Error ? "Fault" : $"{type}");
        var toast = new Row(12, sign, toastMessageText)
        {
            Ground = Art($"Toast{type}"),
            Padding = new(20, 13),
            MaxWidth = 900 / Scale,
            Pivot = new(0.5f, 1),
        };
        foreach (var (older, _) in levelEditorToasts) older.Y -= toast.Height * Scale + Gap.Tiny;
        var holder = Ui.FlightLayer.Add(new Node { Place = ToastPlace, Scale = Scale });
        // A long message takes longer to read.
        PlayToastAnimation(holder, holder.Add(toast), Math.Max(2, message.ToString().Length / 18.0));
        levelEditorToasts.Add((holder, message));
    }

    /// <summary>Shows a hint below a place, or hides the current one if <paramref name="words"/> is null.</summary>
    public void ShowHint(Words? words, Vector2 below = default)
    {
        hint?.Remove();
        hint = null;
        if (words is null) return;
        hint = new Row(Gap.None, Prose(words, Ink.Cocoa))
        {
            Ground = Art("Tooltip"),
            Padding = new(14, 10),
            MaxWidth = 420,
            Opacity = 0,
            Scale = Scale,
        };
        var halfWithMargin = hint.Size * Scale / 2 + new Vector2(Gap.Tiny);
        hint.Place = Vector2.Clamp(below + new Vector2(0, halfWithMargin.Y), halfWithMargin, Ui.Stage.Size - halfWithMargin);
        Ui.FlightLayer.Add(hint).Begin().Wait(HintDelay).Then().FadeIn(0.1);
    }

    private static void PlayToastAnimation(Node holder, Node toast, double readingTime)
    {
        toast.MoveTo(0, -24, 3);
        holder.Begin().Wait(readingTime).Then().FadeOut(1).Then(holder.Remove);
    }

    private void Hover(Pointer pointer)
    {
        if (pointer.Phase == PointerPhase.Down) ShowHint(words: null);
        if (pointer.Button != PointerButton.None) return;
        var button = Ui.Input.At(pointer.Place) as BenchButton;
        if (button == Hovered) return;
        Hovered?.IsHovered = false;
        Hovered = button;
        Hovered?.IsHovered = true;
        ShowHint(button?.Hint?.Invoke(), button?.ToSurface(button.Size * new Vector2(0.5f, 1)) ?? default);
        HoverChanged?.Invoke();
    }
}
