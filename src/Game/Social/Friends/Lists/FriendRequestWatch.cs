using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Announces each friend request that arrives while the game runs. Its panel opens once the player is at home and idle.
/// </summary>
public sealed class FriendRequestWatch
{
    /// <summary>Raised with the player who has sent the request.</summary>
    public Signal<LBUserDetail> onRequest { get; }

    private bool IsPlayerIdle => playmates.Community.App is { Scene.Kind: MyScenes.LevelScene, SceneController.IsLoadingState: false } app
        && app.Ui.Panels is [] && !app.Ui.Input.Blocks.Any && app.Ui.Input.Focus is not TextField
        && app.Home.Steps?.IsPlaying != true;

    private readonly Playmates playmates;

    /// <summary>The players whose requests are not new. Null until the first list has arrived.</summary>
    private HashSet<string>? knownAskers;

    /// <summary>The player whose request the next panel shows. A newer request takes its place.</summary>
    private LBUserDetail? askerToShow;

    public FriendRequestWatch(Playmates playmates)
    {
        var game = playmates.Community.Game;
        var life = playmates.Social.Life;
        this.playmates = playmates;
        onRequest = new(game.Log);
        playmates.Manager.onGameFriendsDataChanged.Listen(AnnounceNewRequests, life);
        // Empty, not null: all requests to the next account count as new.
        game.Vexo_GameDelegates.onLogout.Listen(() => knownAskers = [], life);
    }

    private void AnnounceNewRequests()
    {
        if (!playmates.Manager.isInitialized) return;
        var asking = playmates.Manager.GetCurrentExistedAskToAddUsers;
        // Requests that were already there when the game started aren't announced.
        List<LBUserDetail> newAskers = knownAskers is null ? [] : asking.FindAll(user => !knownAskers.Contains(user.ID));
        knownAskers = [.. asking.Select(user => user.ID)];
        foreach (var user in newAskers) onRequest.Raise(user);
        if (newAskers is not [var first, ..]) return;
        if (askerToShow is null) playmates.Ui.Stage.Clocks.Real.Run(ShowWhenIdle(), playmates.Social.Life);
        askerToShow = first;
    }

    private IEnumerable<Wait> ShowWhenIdle()
    {
        do
        {
            yield return Wait.Seconds(0.3);
        }
        while (!IsPlayerIdle);
        if (playmates.Manager.IsHaveRequestFrom(askerToShow!.ID))
            playmates.Ui.Open(new PlaymateFriendsNotificationPopUp(playmates, askerToShow));
        askerToShow = null;
    }
}
