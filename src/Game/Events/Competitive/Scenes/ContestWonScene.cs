using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ContestWonScene : RivalScene
{
    protected override void Build()
    {
        Ui.Ads = new InstantAds();
        var league = Join(Plug(new ChefLeagueFeature(), EventKeys.ChefLeague).Contest!, 19, 5000);
        Events.EndNow(EventKeys.ChefLeague);
        var coins = Coins;
        league.TellWin();
        var won = (ContestWon)Ui.Panels[^1];

        var paid = Coins - coins;
        Expect("it is paid already", () => paid > 0);
        Step("let it come", () => PassTime(3));
        Step("double it", () => Click(won.WatchAdButton));
        Expect("it is paid twice", () => Coins == coins + 2 * paid);
        Step("claim", () => Click(won.ClaimButton));
        Step("let it fly", () => PassTime(6));
        Expect("it is over", () => Ui.Panels.Count == 0);
    }
}
