namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleResultScene : RivalScene
{
    protected override void Build()
    {
        var popup = Open<Vexo_ChefBattle_WinPopup>(Fight(1.1, 13).Shown);
        var coins = Coins;
        Step("claim", () => Click(popup.PlayButton));
        Expect("the win is paid at once", () => Coins == coins + 1000);
    }
}
