using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The head of a page with a team's badge and name. It updates itself.</summary>
public static class TeamPageHead
{
    public const string Wall = "people/TeamWall";

    /// <summary>A low head that leaves room for a chat. It also shows how many members are online.</summary>
    public static Node Short(Community community)
    {
        var ui = community.Ui;
        var current = community.Social.CurrentTeam;
        var head = new Node { Size = new(Stage.Width, 310) };
        // The wall is moved up, so that its bunting is out of sight.
        head.Add(new Sprite(ui.Art[Wall]) { Pivot = Node.TopLeft, Y = -170 });

        var badge = head.Add(new SpriteButton(ui.Art["people/TeamBadge0"]) { Name = "Team badge", Size = new(170), Place = new(112, 104) });
        badge.Pressed += community.Popups.TeamIconClick;

        var nametextbox = ui.HeadLine("", 68);
        var OnlineUsersText = ui.HeadLine("", TypeSize.Small);
        head.Add(new Column(Gap.None, nametextbox, new Row(Gap.Tiny, ui.Picture("people/Online", 40), OnlineUsersText))
        {
            Align = Align.Left,
            Pivot = new(0, 0.5f),
            Place = new(212, 104),
            MaxWidth = 740,
        });

        head.Add(ui.RoundButton("About teams", "ui/Help", community.Popups.i_BtnClick, size: 96)).Place = new(Stage.Width - 70, 100);
        community.Follow(head, () =>
        {
            SetTeamIconAndName(current.Team);
            SetOnlineUsersCount();
        });
        return head;

        void SetTeamIconAndName(TeamDetail team)
        {
            // Only the picture is used, so this size has no effect.
            badge.Face = community.Badge(team, size: 0).Picture;
            nametextbox.Words = team.TeamName;
        }

        void SetOnlineUsersCount() =>
            OnlineUsersText.Words = OnlineTeamUsersCount(ui, current.GetOnlineTeamMembersCount, current.Team);
    }

    /// <summary>Returns the text with the number of members who are online. The player always counts as online.</summary>
    public static Words OnlineTeamUsersCount(Ui ui, int online, TeamDetail team) => team.TeamID == "" ? ""
        : ui.Texts["Online : {0}/{1}", ("0", Math.Max(1, Math.Min(online, team.Member))), ("1", team.Member)];
}
