using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Asks whether the player really wants to leave a level, and shows what they would lose. The level is paused meanwhile.</summary>
public sealed class LevelQuitPopup : Dialog
{
    public TextButton ContinueButton { get; }

    public TextButton QuitButton { get; }

    /// <summary>Whether the question has been open long enough to be read.</summary>
    public bool HasBeenSeen => Clock.Now >= seenFrom;

    private readonly bool endsGame;
    private double seenFrom;

    /// <param name="isReal">False in a level from the editor or the testers' tools, where the player has nothing to lose.</param>
    /// <param name="endsGame">Whether leaving the level also closes the game.</param>
    public LevelQuitPopup(GameApp app, MyCandyLevelMaster play, bool isReal = true, bool endsGame = false)
        : base(app.Ui, app.Ui.Texts["Quit/Title"])
    {
        PausesPlay = true;
        this.endsGame = endsGame;
        SetFigure("characters/DogSad", 420, hiddenHeight: 0);
        QuitButton = Ui.Button(Texts["Button/Leave"], CompleteQuit, Tint.Red, 350);
        QuitButton.IsCostly = isReal;
        ContinueButton = new(Stage, Tint.Green, Texts["Button/PlayOn"], 400) { IsMain = true };
        ContinueButton.Pressed += Close;
        Content.Put(new LevelLeaveConfirmation(app, play, isReal), new Row(Gap.Medium, QuitButton, ContinueButton));

        void CompleteQuit()
        {
            Close();
            play.State.GiveUp();
            if (endsGame) app.QuitWanted.Raise();
        }
    }

    protected override void Opened()
    {
        seenFrom = Clock.Now + 1;
        // The player can close the window at any time, so the question may have to cover a loading screen or an advertisement.
        if (endsGame) ComeToTheFront();
    }
}
