using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Asks whether the player really leaves a level in the middle, and shows what that loses.</summary>
public sealed class LevelQuitPopup : Dialog
{
    public event Action? Quit;

    public TextButton ContinueButton { get; }

    public TextButton QuitButton { get; }

    /// <param name="missing">What the goals still take.</param>
    public LevelQuitPopup(Ui ui, IReadOnlyList<(Picture Picture, int Amount)> missing) : base(ui, ui.Texts["Quit/Title"], height: 800)
    {
        Body.Add(new Label(Stage.Lettering, Stage.Texts["Level/Missing"], 46) { Place = new(450, 130), Colour = Ink.Caramel });
        Body.Add(new TargetPanel(Stage, missing) { Place = new(450, 271) });
        var price = Body.Add(Grid.Row(20));
        price.Place = new(450, 455);
        price.Add(new Label(Stage.Lettering, Stage.Texts["Quit/Price"], 50) { Colour = Ink.Caramel });
        price.Add(new Sprite(Stage.Gallery["rewards/Life"]) { Size = new(100) });
        QuitButton = Body.Add(new TextButton(Stage, Tint.Red, Stage.Texts["Button/Leave"], 350) { Place = new(252, 640) });
        ContinueButton = Body.Add(new TextButton(Stage, Tint.Green, Stage.Texts["Button/PlayOn"], 400) { Place = new(642, 640), IsMain = true });
        ContinueButton.Pressed += Close;
        QuitButton.Pressed += () =>
        {
            Close();
            Quit?.Invoke();
        };
    }
}
