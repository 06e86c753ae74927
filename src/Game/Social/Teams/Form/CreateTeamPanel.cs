/*
 * Lets the player fill in a new team, checks whether they may create it, plays the flying coins
 * and then sends the form. An unfinished form is kept as a draft in Founding: the constructor
 * restores it and CloseContent stores it. After a success the form is cleared before the chat
 * opens, so a later store keeps the blank form and not the team just created.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The tab for creating a team.</summary>
public sealed class CreateTeamPanel : Column, ITabContent
{
    private const int FlyingCoins = 4;

    public TeamForm Form { get; }

    public PriceButton CreateTeamBtn { get; }

    private Ui Ui => community.Ui;

    private readonly Community community;

    public CreateTeamPanel(Community community) : base(Gap.Large)
    {
        this.community = community;
        FillsWidth = true;
        FillsHeight = true;
        Gravity = Gravity.Top;
        Form = Add(new TeamForm(community, Stage.Width - 2 * Gap.Small));
        var price = community.Data.BalanceRequireToCreateTeam;
        if (community.Founding.Draft is { } draft) Form.SetData(draft);
        // Stores the draft also when the panel ends without its tab being closed first.
        Life.AtEnd(CloseContent);
        CreateTeamBtn = Add(new PriceButton(Ui, Ui.Texts["Team/CreateTeam"], price, CreateBtnClick, width: 600));
    }

    /// <summary>Keeps the unfinished form until the player is back.</summary>
    public void CloseContent() => community.Founding.Draft = Form.Settings;

    private void CreateBtnClick()
    {
        // The form is checked last, so a player who has a team, too few coins or too low a level
        // reads that reason before any about the form.
        if (!community.CanActOnline()) return;
        var requiredLevel = community.Data.LevelRequireToCreateTeam;
        if (community.Me.TeamID != "")
        {
            Ui.Toast("You Already joined in Other Team!");
            community.ChatButtonClick();
        }
        else if (!community.Founding.CanPay) Ui.Toast("You don't have Enough Coins to CreateTeam!");
        else if (community.Game.MyDB.CurrentLevel < requiredLevel) Ui.Toast(Ui.Texts["Please complete at least {0} level!", requiredLevel]);
        else if (Form.Check()) Clock.Run(Create(Form.Settings), Life);
    }

    private IEnumerable<Wait> Create(TeamDetail settings)
    {
        // The block lasts for four waits of 0.06 seconds and one of 0.4, about 0.64 in all. The
        // last coin starts at 0.18 and lands at 0.58, so the request begins after it.
        using (Ui.Block("a team is paid for", Life))
        {
            for (var i = 0; i < FlyingCoins; i++)
            {
                Ui.ItemMover.MoveItem(Ui.Art["rewards/Coin"], new(Stage.Width / 2, -60), CreateTeamBtn, seconds: 0.4);
                yield return Wait.Seconds(0.06);
            }
            yield return Wait.Seconds(0.4);
        }
        community.Await(community.Founding.CreateTeam(settings), result =>
        {
            // After a refusal the form stays filled in for another try.
            if (!community.ShowResult(result, "Congratulations, You have created a New team")) return;
            Form.ClearFillData();
            Ui.Stage.Sound(Community.Cheer);
            community.ChatButtonClick();
        });
    }
}
