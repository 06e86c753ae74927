using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A question, and under it its answer while it is open.</summary>
public sealed class Vexo_FAQFieldSection : Column
{
    private const float LookDownDegree = -90;
    private const float LookUpDegree = 90;
    private static readonly Colour UnselectedColor = Colour.Of("#954320");
    internal static readonly Colour SelectedColor = Colour.Of("#2c3e91");

    public Tile Button { get; }

    public bool IsOpen => answer.IsVisible;

    private readonly Label question;
    private readonly Sprite arrow;
    private readonly Column answer;

    public Vexo_FAQFieldSection(Ui ui, Words asked, Words answered, Action press) : base(Gap.None)
    {
        FillsWidth = true;
        question = ui.Text(asked, align: Align.Left);
        var disc = ui.Picture("ui/ButtonRound", 76);
        arrow = disc.Add(ui.Picture("ui/Arrow", 46));
        (question.Colour, arrow.Anchor, arrow.Turn) = (UnselectedColor, new(0.5f, 0.45f), LookDownDegree);
        Button = Add(ui.CardButton(press, question, new Spacer(), disc));
        answer = Add(new Column(0, ui.Text(answered, 42, Align.Left))
        {
            Padding = new(Gap.Medium, Gap.Small),
            Align = Align.Left,
            FillsWidth = true,
            IsVisible = false,
        });
    }

    public void SelectThis()
    {
        Show(true);
        answer.Opacity = 0;
        answer.FadeIn(0.2);
    }

    public void UnSelectThis() => Show(false);

    private void Show(bool isOpen)
    {
        answer.IsVisible = isOpen;
        question.Colour = isOpen ? SelectedColor : UnselectedColor;
        arrow.TurnTo(isOpen ? LookUpDegree : LookDownDegree, 0.25, AutoEase.BackOut);
    }
}
