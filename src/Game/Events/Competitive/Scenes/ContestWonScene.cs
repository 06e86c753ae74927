using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ContestWonScene : RivalScene
{
    protected override void Build()
    {
        var league = Join(Plug(new ChefLeagueFeature(), EventKeys.ChefLeague).Contest!, 19, 5000);
        Events.EndNow(EventKeys.ChefLeague);
        var coins = Coins;
        league.TellWin();
        var won = (ContestWon)Ui.Panels[^1];

        Expect("it is paid already", () => Coins > coins);
        Step("let it come", () => PassTime(3));
        Step("claim", () => Click(won.ClaimButton));
        Step("let it fly", () => PassTime(6));
        Expect("it is over", () => Ui.Panels.Count == 0);
    }
}
