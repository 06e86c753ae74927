/*
 * Shows a question as a button with an arrow, and its answer below, hidden at first. A press only
 * runs the given action; Vexo_FAQFieldView then decides which sections to open or close through
 * SelectThis and UnSelectThis. Both go through Show, which keeps the answer, the colour and the
 * arrow in step. The answer's visibility is the only record of whether the section is open.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A question that opens and closes its answer.</summary>
public sealed class Vexo_FAQFieldSection : Column
{
    private const float LookDownDegree = -90;
    private const float LookUpDegree = 90;
    private static readonly Colour UnselectedColor = Colour.Of("#954320");
    internal static readonly Colour SelectedColor = Colour.Of("#2c3e91");

    public Tile Button { get; }

    public bool IsOpen => textFieldText.IsVisible;

    /// <summary>The question.</summary>
    private readonly Label defination;

    private readonly Sprite arrowImage;

    /// <summary>The answer.</summary>
    private readonly Column textFieldText;

    public Vexo_FAQFieldSection(Ui ui, Words asked, Words answered, Action press) : base(Gap.None)
    {
        FillsWidth = true;
        defination = ui.Text(asked, align: Align.Left);
        var disc = ui.Picture("ui/ButtonRound", 76);
        arrowImage = disc.Add(ui.Picture("ui/Arrow", 46));
        defination.Colour = UnselectedColor;
        arrowImage.Anchor = new(0.5f, 0.45f);
        arrowImage.Turn = LookDownDegree;
        Button = Add(ui.CardButton(press, defination, new Spacer(), disc));
        textFieldText = Add(new Column(Gap.None, ui.Text(answered, 42, Align.Left))
        {
            Padding = new(Gap.Medium, Gap.Small),
            Align = Align.Left,
            FillsWidth = true,
            IsVisible = false,
        });
    }

    public void SelectThis()
    {
        // The answer has to be visible before this method returns, because Vexo_FAQFieldView reads
        // the section's height right afterwards to scroll to it.
        Show(isOpen: true);
        textFieldText.Opacity = 0;
        textFieldText.FadeIn(0.2);
    }

    public void UnSelectThis() => Show(isOpen: false);

    private void Show(bool isOpen)
    {
        textFieldText.IsVisible = isOpen;
        defination.Colour = isOpen ? SelectedColor : UnselectedColor;
        // Opening turns the arrow from -90 to 90 degrees in a quarter of a second. IsOpen has
        // already changed by then, so a press during the turn acts on the new state.
        arrowImage.RotateTo(isOpen ? LookUpDegree : LookDownDegree, 0.25, AutoEase.BackOut);
    }
}
