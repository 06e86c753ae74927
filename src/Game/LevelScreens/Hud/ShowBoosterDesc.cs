/*
 * Shows a card about the selected booster and dims the rest of the play screen. The dim and the
 * card are built once, fully transparent, and each SelectionChanged fades them in or out. One card
 * serves all boosters, because ShowDescriptions replaces its picture, words and holes. The
 * constructor does not call Show, so a selection made earlier appears only at the next change.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Describes the selected booster, and darkens everything except the board and the booster's button.</summary>
internal sealed class ShowBoosterDesc : Node
{
    private const double DarkTime = 0.2;
    private const double FadeTime = 0.1;

    private readonly Stage stage;
    private readonly MyCandyLevelMaster play;
    private readonly PlayScreen screen;
    private readonly Dim m_mainBGPanel;
    private readonly Panel m_boosterDescMainScreen;
    private readonly Sprite m_boosterImage;
    private readonly Label m_boosterNameTxt;
    private readonly Label m_boosterDescTxt;

    public ShowBoosterDesc(Stage stage, MyCandyLevelMaster play, PlayScreen screen)
    {
        this.stage = stage;
        this.play = play;
        this.screen = screen;
        m_mainBGPanel = Add(new Dim { Opacity = 0, Colour = Colour.Of("#2a0a3080") });
        m_boosterDescMainScreen =
            Add(new Panel(stage.Gallery["ui/PanelSmall"]) { Opacity = 0, Size = new(1052, 304), Place = new(Stage.Width / 2, 268) });
        m_boosterImage =
            m_boosterDescMainScreen.Add(new Sprite(stage.Gallery["rewards/TapBreaker"]) { Size = new(230), Place = new(165, 148) });
        m_boosterNameTxt = new Heading(stage.Lettering, "", 80, Ink.Berry) { SingleLineWidth = 640 };
        m_boosterDescTxt = new Label(stage.Lettering, "", 52) { Room = new(640, 0), Colour = Ink.Cocoa };
        m_boosterDescMainScreen.Add(new Column(Gap.Tiny, m_boosterNameTxt, m_boosterDescTxt) { Place = new(655, 148) });
        play.Boosters.InLevel.SelectionChanged += Show;
        Life.AtEnd(() => play.Boosters.InLevel.SelectionChanged -= Show);
    }

    private void Show()
    {
        var type = play.Boosters.InLevel.Selected;
        // A lesson explains the booster in its own words.
        if (type != Match3BoosterType.None && !play.Lesson.IsAnyTutorialActive) ShowDescriptions(type);
        else HideDescriptions();
    }

    /// <summary>
    /// Fades only the opacity. Picture, words and holes stay as they were, so the card does not
    /// change while it is still partly visible.
    /// </summary>
    private void HideDescriptions()
    {
        m_mainBGPanel.FadeTo(0, DarkTime);
        m_boosterDescMainScreen.FadeTo(0, FadeTime);
    }

    private void ShowDescriptions(Match3BoosterType type)
    {
        m_mainBGPanel.FadeTo(1, DarkTime);
        m_boosterDescMainScreen.FadeTo(1, FadeTime);
        // Set anew for each selection, because the second hole follows the chosen button. The gap
        // around the board grows with the size of its squares. First throws if no button has this
        // type, so a booster that can be selected here needs a button on the screen.
        m_mainBGPanel.Holes =
        [
            Hole.Over(screen.Board, corner: 60, gap: screen.Board.Plan.Square * BoardPlan.Frame),
            Hole.Over(screen.Boosters.First(button => button.BoosterType == type), corner: 44),
        ];
        // The type's name is part of the picture key and both text keys, so a new or renamed
        // booster needs matching entries in the gallery and the texts.
        m_boosterImage.Picture = stage.Gallery[$"rewards/{type}"];
        m_boosterNameTxt.Words = stage.Texts[Globalvariables.boosterClaimPopupTitleTextKey + type];
        m_boosterDescTxt.Words = stage.Texts[Globalvariables.boosterClaimPopupInfoTextKey + type];
    }
}
