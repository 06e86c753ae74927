/*
 * Drags a strip of three banners and then lets it run by itself, with each step starting from the
 * position that the one before has left.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class BannersScene : UiScene
{
    protected override void Build()
    {
        var presses = 0;
        Node[] pages = [Banner(Theme.Blue), Banner(Theme.Pink), Banner(Theme.Purple)];
        var banners = Add(new AutoScrollManger(Ui, 1080, 320, pages), 540, 960);

        // The strip is 1080 wide, so 400 stays under the half of 540 and the banner slides back,
        // while 600 below goes past it.
        Step("drag the banners a little", () => Drag(banners, -400, 0));
        Expect("they have slid back", () => banners is { Position: 0, Current: 0 });
        Step("drag them by more than half", () => Drag(banners, -600, 0));
        Expect("the second banner is shown, and no button was pressed", () => banners is { Position: 1, Current: 1 } && presses == 0);
        Step("wait", () => AdvanceTime(4));
        Expect("the third banner is shown", () => banners.Current == 2);
        // Index 2 is the last of the three banners, so the next move has to wrap round to 0.
        Step("wait again", () => AdvanceTime(4));
        Expect("the first banner is shown again", () => banners.Current == 0);

        Row Banner(Theme theme) => new(Gap.Large, Ui.Picture("rewards/GiftBox", 200), Ui.Button("Get", () => presses++, Tint.Green))
        {
            Ground = Ui.Art[theme.Card],
            Size = new(980, 280),
        };
    }
}
