using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team;

/// <summary>The entrance to a team event. It opens the event's page, or the panel that says what is still missing.</summary>
public sealed class TeamEventStartCheck
{
    public Community Community { get; }

    public Vexo_BaseTeamEvent Rules { get; }

    public TeamEventLook Look { get; }

    /// <summary>The event on the home screen, with its button.</summary>
    public Vexo_MyEventsInitializer Shown { get; }

    /// <summary>Offers a team to a player without one. Returns false if no team was found. The panel then stays open.</summary>
    public Func<bool> OnButtonClick_Random { get; init; }

    /// <summary>Tells players that they need a connection to play.</summary>
    public Action TellOffline { get; init; }

    private Ui Ui => Community.Ui;

    private bool IsLoaded => Rules.Social.APIHandler.IsLoadedUsersAndTeams && Rules.Social.CurrentUser.IsCurrentUserLoaded;

    private bool CanPlayEvent => IsLoaded && Rules.Obstacle == TeamObstacle.None && Rules.Record is not null;

    private bool HasResult => Rules is { IsOver: true, Record.IsFinal: true };

    // Due once in each period. CanCollectReward only means that the event is running, and that the player is online and signed in.
    private bool IsInvitationDue => Rules is { CanCollectReward: true, IsOver: false, IsOpenOnce: false } && CanPlayEvent
        && Community.App.Levels.IsAnyLeft;

    private readonly Func<TeamEventStartCheck, TeamEventPage> makePage;

    /// <param name="makePage">Creates the event's page. Called only while there is a record.</param>
    /// <param name="changeFace">Adds the event's own settings to the usual face.</param>
    public TeamEventStartCheck(
        Community community, Vexo_BaseTeamEvent rules, TeamEventLook look, Func<TeamEventStartCheck, TeamEventPage> makePage,
        Func<EventFace, EventFace>? changeFace = null)
    {
        Community = community;
        Rules = rules;
        Look = look;
        this.makePage = makePage;
        OnButtonClick_Random = () =>
        {
            community.Finder.OnRandomButtonClick(rules.TeamMemeberRequired);
            return true;
        };
        TellOffline = () => Ui.Toast(ToastMessage.Offline);

        EventFace face = new(look.Name, CheckForStartEvent)
        {
            Help = look.Help,
            Token = look.Token,
            LockedText = "Event Unlock At Level",
            OpensByItself = () => HasResult || IsInvitationDue,
        };
        Shown = rules.Events.Show(rules, changeFace?.Invoke(face) ?? face);

        // Changes by other players don't interrupt a level. They are applied when the player comes home.
        community.Follow(Ui.Stage.Root, () =>
        {
            if (community.App.Scene.Kind != MyScenes.Match3Scene) community.App.Try(look.Name, rules.UpdatedMembers);
        });
    }

    /// <summary>Opens the event's page, or says what is missing and leads to where the player can get it.</summary>
    public void OnButtonClick_Play()
    {
        switch (Rules.Obstacle)
        {
            case TeamObstacle.Offline: TellOffline(); break;
            case TeamObstacle.NotSignedIn:
                Ui.Toast("Please log-In first!");
                Community.App.Doors.Open(Door.SignIn);
                break;
            case TeamObstacle.NoTeam:
                Ui.Toast("Please join the team!");
                Community.CommunityPanelCicked(CommunityBoardPanel.Join);
                break;
            case TeamObstacle.TooFewMembers: TellTooFewMembers(); break;
            default:
                if (Rules.IsOffered) Shown.UnlockedBtnClick();
                break;
        }
    }

    /// <summary>
    /// Whether rewards can be claimed now. A finished period pays only by its final standings. If they aren't known yet, this fetches them
    /// and returns false.
    /// </summary>
    public bool CanClaim()
    {
        if (!Rules.IsOver || HasResult) return true;
        LoadAllUser();
        return false;
    }

    public void SignInClick()
    {
        var isOpened = Community.App.Doors.Open(Door.SignIn);
        if (!isOpened) Ui.Toast("Please log-In first!");
    }

    public void AddTesterAction(string name, Action run) => Community.App.Sockets.TesterActions.Add(new(Look.Name, name, run));

    /// <summary>Adds a tester action with a number to type. It does nothing while the event isn't running.</summary>
    public void AddTesterField(TesterField field)
    {
        var guardedField = field with { Run = number => Shown.IsEventAvailable ? field.Run(number) : null };
        Community.App.Sockets.TesterFields.Add(guardedField, order: -1);
    }

    private Popup? CheckForStartEvent()
    {
        var earned = Rules.ClaimOldTeamRewards();
        if (earned is not null)
        {
            Ui.Rewards.PlayRewardChestAnimation(earned, isVisibleWatchAd: true);
            return null;
        }

        if (Rules.Social.APIHandler.IsCommingSoon)
        {
            Ui.Toast("Home/Soon");
            return null;
        }

        var hasNothingToLoad = HasResult || Rules.Social.PlayerId is null || (IsLoaded && !Rules.IsOver);
        if (hasNothingToLoad) return CheckForEventPopUpShow();
        LoadAllUser();
        return null;
    }

    private void LoadAllUser() => Community.Await(Rules.Refresh(), DataLoadResult, "Loading Event Data...");

    private void DataLoadResult(bool isDone)
    {
        var isHome = Community.App.Scene.Kind == MyScenes.LevelScene;
        if (!isDone) Ui.Toast(ToastMessage.Offline);
        else if (isHome) Shown.UnlockedBtnClick();
    }

    private Popup CheckForEventPopUpShow()
    {
        if (HasResult) return makePage(this);
        Rules.UpdatedMembers();
        var needsExplanation = Rules.CanShowPanel;
        // Rewards that are earned can be collected without a connection, too.
        var canOpenPage = !needsExplanation && Rules.Record is not null && (CanPlayEvent || (IsLoaded && Rules.HasClaimAvailable));
        if (canOpenPage) return makePage(this);
        if (Rules.Obstacle == TeamObstacle.TooFewMembers) TellTooFewMembers();
        if (Rules.IsOffered) Rules.OnPanelShown();
        return new TeamEventInfoPopup(this);
    }

    private void TellTooFewMembers() => Ui.Toast(Ui.Texts[Look.TooFewMembers, Rules.TeamMemeberRequired]);
}
