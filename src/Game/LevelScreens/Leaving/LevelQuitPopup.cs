using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Asks whether the player really leaves a level, and shows what that loses. The level stands still meanwhile.</summary>
public sealed class LevelQuitPopup : Dialog
{
    public TextButton ContinueButton { get; }

    public TextButton QuitButton { get; }

    /// <summary>The player can have read it.</summary>
    public bool HasBeenSeen => Clock.Now >= seenFrom;

    private readonly bool endsGame;
    private double seenFrom;

    /// <param name="isOwn">The play is the player's own: something is at stake.</param>
    /// <param name="endsGame">Leaving closes the game too.</param>
    public LevelQuitPopup(GameApp app, MyCandyLevelMaster play, bool isOwn = true, bool endsGame = false)
        : base(app.Ui, app.Ui.Texts["Quit/Title"])
    {
        PausesPlay = true;
        this.endsGame = endsGame;
        SetFigure("characters/DogSad", 420, hidden: 0);
        QuitButton = Ui.Button(Texts["Button/Leave"], CompleteQuit, Tint.Red, 350);
        QuitButton.Costs = isOwn;
        ContinueButton = new(Stage, Tint.Green, Texts["Button/PlayOn"], 400) { IsMain = true };
        ContinueButton.Pressed += Close;
        Content.Put(new LevelLeaveConfirmation(app, play, isOwn), new Row(Gap.Medium, QuitButton, ContinueButton));

        void CompleteQuit()
        {
            Close();
            play.State.GiveUp();
            if (endsGame) app.QuitWanted.Raise();
        }
    }

    // The window's cross can be pressed whatever is on the way: a loading screen, an advertisement.
    protected override void Opened()
    {
        seenFrom = Clock.Now + 1;
        if (endsGame) ComeToTheFront();
    }
}
