using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A panel with a ribbon that comes forward over everything else, which it darkens and keeps from the player's hands. When it is
/// closed it is gone for good.
/// </summary>
public class Dialog : Control
{
    /// <summary>Escape does nothing so soon after the opening: it was meant for what stood there before.</summary>
    private const double BackWaits = 20 * Clock.Frame;
    private static readonly Colour Night = Colour.Of("#2a0a30a8");

    /// <summary>It leaves; what stands behind it answers again.</summary>
    public event Action? Closed;

    /// <summary>The panel. What a dialog shows is put in here, counted from the panel's upper left corner.</summary>
    public Node Body { get; }

    /// <summary>The cross in the corner; null where the player has to choose.</summary>
    public Button? Cross { get; }

    protected Stage Stage { get; }

    /// <summary>Something else is heard when it comes and goes.</summary>
    protected bool IsSilent { get; init; }

    private readonly int furniture;
    private double openedAt;

    /// <param name="title">Stands on the ribbon; without one there is no ribbon.</param>
    /// <param name="middle">How high on the surface the panel's middle lies.</param>
    public Dialog(Stage stage, string title, float height, float width = 900, float middle = 990, bool hasCross = true)
    {
        Stage = stage;
        IsModal = true;
        (Size, Pivot) = (new(Stage.Width, Stage.Height), Vector2.Zero);
        Add(new Dim { Colour = Night, Order = int.MinValue });
        Body = Add(new Panel(stage.Gallery["ui/PanelFrame"]) { Size = new(width, height), Place = new(Stage.Width / 2, middle) });
        if (title.Length > 0)
        {
            var text = new Heading(stage.Lettering, title, 84, Ink.Berry) { Wraps = false };
            var ribbon = Body.Add(new Panel(stage.Gallery["ui/Ribbon"]) { Anchor = new(0.5f, 0), Y = -8 });
            ribbon.Width = Math.Clamp(text.Width + 270, 580, width - 240);
            ribbon.Add(text).Anchor = new(0.5f);
            text.Room = new(ribbon.Width - 60, 0);
        }
        if (hasCross)
        {
            Cross = Body.Add(new Button(stage.Gallery["ui/ButtonClose"]) { Anchor = new(1, 0), Place = new(-26, 24) });
            Cross.Pressed += Close;
        }
        furniture = Body.Children.Count;
    }

    /// <summary>Brings it in, in front of everything that <paramref name="parent"/> holds.</summary>
    public virtual void OpenIn(Node parent)
    {
        parent.Add(this);
        openedAt = Clock.Now;
        if (!IsSilent) Stage.Sound("UiPopupOpen");
        // The dark, and whatever a dialog has beside its panel.
        foreach (var around in Children.Where(child => child != Body))
        {
            around.Opacity = 0;
            around.FadeIn(0.2);
        }
        Body.Opacity = 0;
        Clock.Run(Appear(), Life);
    }

    public void Close()
    {
        if (!IsSolid) return;
        IsSolid = false;
        if (!IsSilent) Stage.Sound("UiPopupClose");
        FadeOut(0.16, AutoEase.QuadIn).Then(Remove);
        Body.Shrink(0.75f, 0.16, AutoEase.QuadIn);
        Closed?.Invoke();
    }

    protected internal override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        if (Clock.Now >= openedAt + BackWaits) (Cross ?? Body.Children.OfType<Button>().FirstOrDefault(button => button.IsMain))?.Press();
        return true;
    }

    private IEnumerable<Wait> Appear()
    {
        // A panel comes complete. The very first time, its pictures take a moment.
        yield return Stage.Ready(Body);
        (Body.Opacity, Body.Scale) = (1, 0.75f);
        Body.Grow(1, 0.3, AutoEase.BackOut);
        var wait = 0.06;
        foreach (var part in Body.Children.Skip(furniture))
        {
            var (size, opacity) = (part.Stretch, part.Opacity);
            (part.Stretch, part.Opacity) = (size * 0.6f, 0);
            part.Begin().Wait(wait).Then().StretchTo(size.X, size.Y, 0.24, AutoEase.BackOut).FadeTo(opacity, 0.1);
            wait += 0.03;
        }
    }
}
