using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// An invitation with a header picture, a countdown, the rules in three pictures, and a line of text. Derived panels add the button.
/// </summary>
public class EventInvitation : Dialog
{
    private const float HeadWidth = 916;

    private readonly List<Node> steps = [];

    /// <param name="header">A picture of 1080 by 600.</param>
    /// <param name="how">The pictures of the rules, each with the key of a text of two or three words.</param>
    public EventInvitation(
        Ui ui, Vexo_MyEventsInitializer shown, Theme theme, string header, IEnumerable<(string Picture, string Text)> how, Words line)
        : base(ui, shown.Title, theme, width: 960)
    {
        var head = new Node { Size = new(HeadWidth, HeadWidth * 600 / 1080) };
        var roundedFrame = head.Add(new Node { Size = head.Size, Pivot = TopLeft, HidesOverflow = true, Corner = 36 });
        roundedFrame.Add(ui.Picture(header, HeadWidth)).Pivot = TopLeft;
        head.Add(new CountdownChip(ui, () => shown.Rules.EndsAt) { Form = shown.Face.TimerForm, Anchor = new(0.5f, 1) });
        foreach (var (picture, text) in how)
        {
            if (steps.Count > 0) steps.Add(ui.Picture("ui/Arrow", 68));
            var words = ui.Text(Texts[text], TypeSize.Small);
            words.Room = new(216, 90);
            steps.Add(new Column(Gap.None, ui.Picture(picture, 160), words));
        }

        var inset = ui.Inset(steps);
        inset.Spacing = 0;

        var lineLabel = ui.Text(line);
        lineLabel.Width = 800;

        Content.Padding = new(22, 22, 22, Gap.Huge);
        Content.Put(head, new Column(Gap.None, inset) { Width = 860, Padding = new(0, Gap.Medium, 0, 0) }, lineLabel);
        AddHelp(() => shown.OpenHelp());
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        foreach (var (number, step) in steps.Index())
        {
            step.Scale = 0;
            step.Begin().Wait(0.25 + number * 0.1).Then().Grow(1, 0.25, AutoEase.BackOut);
        }
    }
}
