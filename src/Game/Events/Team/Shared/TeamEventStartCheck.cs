using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team;

/// <summary>The way into a team event: it decides between the event's page and the popup that says what is still missing.</summary>
public sealed class TeamEventStartCheck
{
    public Community Community { get; }

    public Vexo_BaseTeamEvent Rules { get; }

    public TeamEventLook Look { get; }

    public Vexo_MyEventsInitializer Shown { get; }

    /// <summary>Offers a team to a player who has none. False where none was found, and the invitation stays.</summary>
    public Func<bool> OnButtonClick_Random { get; init; }

    /// <summary>Tells who wants to play without a connection.</summary>
    public Action TellOffline { get; init; }

    private Ui Ui => Community.Ui;

    private bool IsLoaded => Rules.Social.APIHandler.IsLoadedUsersAndTeams && Rules.Social.CurrentUser.IsCurrentUserLoaded;

    private bool CanPlayEvent => IsLoaded && Rules.Obstacle == TeamObstacle.None && Rules.Record is not null;

    private bool HasResult => Rules is { IsOver: true, Record.IsFinal: true };

    private readonly Func<TeamEventStartCheck, TeamEventPage> page;

    /// <param name="page">Asked only while the rules have a record.</param>
    /// <param name="face">Adds what is the event's own to its face.</param>
    public TeamEventStartCheck(
        Community community, Vexo_BaseTeamEvent rules, TeamEventLook look, Func<TeamEventStartCheck, TeamEventPage> page,
        Func<EventFace, EventFace>? face = null)
    {
        Community = community;
        Rules = rules;
        Look = look;
        this.page = page;
        OnButtonClick_Random = () =>
        {
            community.Finder.OnRandomButtonClick(rules.TeamMemeberRequired);
            return true;
        };
        TellOffline = () => Ui.Toast(ToastMessage.Offline);
        EventFace usual = new(look.Name, CheckForStartEvent)
        {
            Help = look.Help,
            Token = look.Token,
            LockedText = "Event Unlock At Level",
            // Only those who can take part are invited.
            OpensByItself = () => HasResult || (rules is { CanCollectReward: true, IsOver: false, IsOpenOnce: false } && CanPlayEvent
                && community.App.Levels.IsAnyLeft),
        };
        Shown = rules.Events.Show(rules, face?.Invoke(usual) ?? usual);
        // A level is not held up for other players' news: the way home catches up with them.
        community.Follow(Ui.Stage.Root, () =>
        {
            if (community.App.Scene.Kind != MyScenes.Match3Scene) community.App.Try(look.Name, rules.UpdatedMembers);
        });
    }

    /// <summary>Opens the event's page, or says what is in the way and leads to where it can be mended.</summary>
    public void OnButtonClick_Play()
    {
        switch (Rules.Obstacle)
        {
            case TeamObstacle.Offline: TellOffline(); break;
            case TeamObstacle.NotSignedIn:
                Ui.Toast("Please log-In first!");
                SignInClick();
                break;
            case TeamObstacle.NoTeam:
                Ui.Toast("Please join the team!");
                Community.CommunityPanelCicked(CommunityBoardPanel.Join);
                break;
            case TeamObstacle.TooFewMembers: SayTooFew(); break;
            default:
                if (Rules.IsOffered) Shown.UnlockedBtnClick();
                break;
        }
    }

    /// <summary>
    /// Asked before a claim: a period that is over pays only by its last standings. False while those are still to come; they are
    /// fetched then.
    /// </summary>
    public bool MayClaim()
    {
        if (!Rules.IsOver || HasResult) return true;
        LoadAllUser();
        return false;
    }

    public void SignInClick()
    {
        if (!Community.App.Doors.Open(Door.SignIn)) Ui.Toast("Please log-In first!");
    }

    public void AddTesterAction(string name, Action run) => Community.App.Sockets.TesterActions.Add(new(Look.Name, name, run));

    /// <summary>The same with a typed number. It does nothing while the event is not running.</summary>
    public void AddTesterField(TesterField field) =>
        Community.App.Sockets.TesterFields.Add(field with { Run = number => Shown.IsEventAvailable ? field.Run(number) : null }, order: -1);

    private Popup? CheckForStartEvent()
    {
        if (Rules.ClaimPutBy() is { } earned)
        {
            Ui.Rewards.PlayRewardChestAnimation(earned, isVisibleWatchAd: true);
            return null;
        }

        if (Rules.Social.APIHandler.IsCommingSoon)
        {
            Ui.Toast("Home/Soon");
            return null;
        }

        if (HasResult || Rules.Social.PlayerId is null || (IsLoaded && !Rules.IsOver)) return CheckForEventPopUpShow();
        LoadAllUser();
        return null;
    }

    private void LoadAllUser() => Community.Await(Rules.Refresh(), DataLoadResult, "Loading Event Data...");

    private void DataLoadResult(bool isDone)
    {
        if (!isDone) Ui.Toast(ToastMessage.Offline);
        else if (Community.App.Scene.Kind == MyScenes.LevelScene) Shown.UnlockedBtnClick();
    }

    private Popup CheckForEventPopUpShow()
    {
        if (HasResult) return page(this);
        Rules.UpdatedMembers();
        // What is earned can be fetched without a connection, too.
        if (Rules is { CanShowPanel: false, Record: not null }
            && (CanPlayEvent || (IsLoaded && Rules.HasClaimAvailable))) return page(this);
        if (Rules.Obstacle == TeamObstacle.TooFewMembers) SayTooFew();
        if (Rules.IsOffered) Rules.OnPanelShown();
        return new TeamEventInfoPopup(this);
    }

    private void SayTooFew() => Ui.Toast(Ui.Texts[Look.TooFewMembers, Rules.TeamMemeberRequired]);
}
