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
    private HashSet<string>? seen;
    private LBUserDetail? waiting;

    public FriendRequestWatch(Playmates playmates)
    {
        var game = playmates.Community.Game;
        var life = playmates.Social.Life;
        this.playmates = playmates;
        onRequest = new(game.Log);
        playmates.Manager.onGameFriendsDataChanged.Listen(Look, life);
        game.Vexo_GameDelegates.onLogout.Listen(() => seen = [], life);
    }

    private void Look()
    {
        if (!playmates.Manager.isInitialized) return;
        var asking = playmates.Manager.GetCurrentExistedAskToAddUsers;
        // Requests that were already there when the game started aren't announced.
        List<LBUserDetail> news = seen is null ? [] : asking.FindAll(user => !seen.Contains(user.ID));
        seen = [.. asking.Select(user => user.ID)];
        foreach (var user in news) onRequest.Raise(user);
        if (news is not [var first, ..]) return;
        if (waiting is null) playmates.Ui.Stage.Clocks.Real.Run(ShowWhenIdle(), playmates.Social.Life);
        waiting = first;
    }

    private IEnumerable<Wait> ShowWhenIdle()
    {
        do yield return Wait.Seconds(0.3);
        while (!IsPlayerIdle);
        if (playmates.Manager.IsHaveRequestFrom(waiting!.ID)) playmates.Ui.Open(new PlaymateFriendsNotificationPopUp(playmates, waiting));
        waiting = null;
    }
}
