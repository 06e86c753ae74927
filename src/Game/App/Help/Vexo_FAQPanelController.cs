using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// The help, sorted by topic. A topic's questions push the list aside. The cross and Escape first lead back to the list.
/// </summary>
public sealed class Vexo_FAQPanelController : Dialog
{
    private const float PageWidth = 820;

    /// <summary>Only half of the last visible topic fits, so that the player sees that the list can be scrolled.</summary>
    private const float PageHeight = 1170;

    private const double SlideTime = 0.28;

    /// <summary>The pictures of the topics, in the order in which <see cref="HelpFeature.File"/> lists them.</summary>
    private static readonly string[] Sprites =
    [
        "drops/RedColor", "rewards/TapBreaker", "rewards/Life", "shop/CoinPack2",
        "season/TicketGold", "ui/Team", "shell/Account", "shell/Hint",
    ];

    /// <summary>The open topic's questions; null while the topics are shown.</summary>
    public Vexo_FAQFieldView? FAQFieldView { get; private set; }

    private readonly Node pageArea;
    private readonly Column indexPage;
    private readonly Func<string, Words> say;
    private readonly List<Tile> lines;
    private Tile? currentSelection;
    private bool isAnimationPlaying;

    /// <param name="say">Turns a text from the file into the words to show.</param>
    /// <param name="support">Opens the live support; null if there is none.</param>
    public Vexo_FAQPanelController(Ui ui, IReadOnlyList<FAQTopic> topics, Func<string, Words> say, Button? support)
        : base(ui, ui.Texts["Help And Support"], Theme.Teal.Framed, width: 940)
    {
        this.say = say;
        Name = "Help";
        SetFigure(ui.InGlow("shell/Support", 290), hiddenHeight: -70);
        Cross!.Pressed -= CloseButtonClick;
        Cross.Pressed += TryClosePanel;
        pageArea = Content.Add(new Node { Size = new(PageWidth, PageHeight), HidesOverflow = true });
        lines = [.. topics.Select((topic, i) => ui.MenuLine(GetSprite(i), say(topic.Heading), () => ShowField(topic, i)))];
        indexPage = AddPage(new Column(Gap.None, topics.Count > 0 ? ui.Scroll(lines) : StateView.Empty(ui, Texts["Help/None"])));
        Content.Put(support);
    }

    private static string GetSprite(int index) => Sprites.ElementAtOrDefault(index) ?? Sprites[0];

    private T AddPage<T>(T page) where T : Column
    {
        page.Size = pageArea.Size;
        page.Pivot = TopLeft;
        return pageArea.Add(page);
    }

    private void ShowField(FAQTopic topic, int index)
    {
        if (isAnimationPlaying || FAQFieldView is not null) return;
        // The topic that was opened last stays marked, so that the player finds their place in the list.
        if (currentSelection is not null) Paint(currentSelection, "ui/PanelSmall", Ink.Cocoa);
        currentSelection = lines[index];
        Paint(currentSelection, "shell/PanelChosen", Vexo_FAQFieldSection.SelectedColor);
        FAQFieldView = AddPage(new Vexo_FAQFieldView(Ui, topic, GetSprite(index), say, ClickedOnBackButton));
        Slide(indexPage, FAQFieldView, toLeft: true, () => indexPage.IsVisible = false);
    }

    private void Paint(Tile line, string face, Colour colour)
    {
        line.Face = Ui.Art[face];
        line.VisibleTree().OfType<Label>().First().Colour = colour;
    }

    private void ClickedOnBackButton()
    {
        if (isAnimationPlaying || FAQFieldView is not { } leaving) return;
        FAQFieldView = null;
        indexPage.IsVisible = true;
        Slide(leaving, indexPage, toLeft: false, leaving.Remove);
    }

    private void TryClosePanel()
    {
        if (FAQFieldView is not null) ClickedOnBackButton();
        else if (!isAnimationPlaying) Close();
    }

    private void Slide(Node leaving, Node coming, bool toLeft, Action then)
    {
        const float distance = PageWidth + Gap.Large;
        var leavingTo = toLeft ? -distance : distance;
        isAnimationPlaying = true;
        coming.X = -leavingTo;
        Stage.Sound(toLeft ? "TabSwipeLeft" : "TabSwipeRight");
        leaving.MoveTo(leavingTo, 0, SlideTime, AutoEase.SineInOut);
        coming.MoveTo(0, 0, SlideTime, AutoEase.SineInOut).Then(() =>
        {
            isAnimationPlaying = false;
            then();
        });
    }
}
