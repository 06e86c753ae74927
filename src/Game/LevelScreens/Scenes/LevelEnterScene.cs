/*
 * Opens the panel before a level with three boosters in stock amounts of 3, 1 and 0, and clicks
 * through choosing, deselecting and missing one. Two events report back to the scene: Played hands
 * over the chosen boosters, and Missed tells that an empty one was pressed.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelEnterScene : UiScene
{
    protected override void Build()
    {
        var art = Stage.Gallery;
        IReadOnlyList<Match3BoosterType>? taken = null;
        var missed = 0;
        var popup = new LevelEnterPopup(
            Ui,
            27,
            [(art["drops/RedColor"], 18), (art["obstacles/SimpleBox2"], 12), (art["drops/Bomb"], 2)],
            [(Match3BoosterType.TNTAndKnife, 3), (Match3BoosterType.FlyingWhisk, 1), (Match3BoosterType.MagicBowl, 0)]);
        popup.Played += boosters => taken = boosters;
        popup.Boosters[2].Missed += _ => missed++;
        Ui.Open(popup);

        Step("choose the whisk", () => Click(popup.Boosters[1]));
        Expect("it is chosen", () => popup.Boosters[1].IsSelected);
        // The second click undoes the first. If it didn't, the dynamite would turn up in the list
        // that Played hands over.
        Step("choose the dynamite, and put it back", () =>
        {
            Click(popup.Boosters[0]);
            Click(popup.Boosters[0]);
        });
        Step("choose the bowl, of which there is none", () => Click(popup.Boosters[2]));
        Expect("it asks for more", () => missed == 1 && !popup.Boosters[2].IsSelected);
        Step("double click on Play", () =>
        {
            Click(popup.PlayButton);
            Click(popup.PlayButton);
        });
        // The pattern matches a list of exactly one booster, so it also proves that the dynamite
        // and the bowl stayed behind.
        Expect("the whisk comes along", () => taken is [Match3BoosterType.FlyingWhisk]);
    }
}
