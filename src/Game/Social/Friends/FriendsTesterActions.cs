/*
 * Adds commands to the testers' list that drive the real friends manager and global chat. Most go
 * through AddTask, which runs an operation and shows its name with "done" or "not done" in a
 * toast. Commands that need another player pick one from the current state when they run, and end
 * as "not done" if there is none.
 */
using Dornapel.Game.App;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Testers' shortcuts for friends and the global chat. Each acts as the signed-in player, as the server requires.
/// </summary>
internal sealed class FriendsTesterActions(Playmates playmates)
{
    private const string Tst_Message = "A test message";

    private GameFriendsManager Manager => playmates.Manager;

    /// <summary>
    /// Looked up anew on each use, so after one request is accepted or refused, the next run takes
    /// the one that is then first. Null when nobody is asking.
    /// </summary>
    private string? FirstAsker => Manager.GetCurrentExistedAskToAddUsers.FirstOrDefault()?.ID;

    public void Add(ProfileBtnClickScript profile)
    {
        var actions = playmates.Community.App.Sockets.TesterActions;
        // Created once, outside the action, because the keyboard object itself holds the unsent
        // text between openings.
        var keyboard = new Vexo_TouchKeyBoardManager(playmates.Ui);
        actions.Add(new("Friends", "Ask again", () =>
        {
            playmates.AskFriendsTimer.Skip();
            playmates.GlobalChat.AskTimer.Skip();
        }));
        actions.Add(new("Friends", "Own profile", () => profile.OnClick()));
        AddTask("Ask a stranger", AddFriendRequest);
        AddTask("Accept the first request", Tst_AcceptRequest);
        AddTask("Refuse the first request", Tst_DeleteRequest);
        AddTask("Text to the first friend", () => Write(MessageType.ChatType, Tst_Message));
        AddTask("Sticker to the first friend", () => Write(MessageType.EmojiType, "0"));
        AddTask("End all friendships", Manager.DeleteAll);
        AddTask("Text to all", Tst_OnSendGlobalMessage);
        AddTask("Delete own texts to all", playmates.GlobalChat.DeleteAll);
        actions.Add(new(TesterAction.Screens, "Text on a panel", () => keyboard.OpenTouchKeyBoard(TouchResult)));

        // The operation is passed as a function and called inside the action, so it starts when
        // the tester picks the command and not while the list is being filled.
        void AddTask(string name, Func<Task<bool>> task) =>
            actions.Add(new("Friends", name, () => playmates.Social.Run(Report(name, task()))));
    }

    private async Task Report(string name, Task<bool> task) =>
        playmates.Ui.Toast(Words.Plain($"{name}: {(await task ? "done" : "not done")}"));

    /// <summary>
    /// The pattern matches a list of exactly one id, which is the limit asked for. An empty result
    /// gives false without sending a request.
    /// </summary>
    private async Task<bool> AddFriendRequest() =>
        playmates.Social.AllUsers.GetNearerUsers(playmates.Community.Me.ReachLevel, MaxUsers: 1, joinedUsers: []) is [var id]
        && await Manager.SendFriendRequest(id);

    private async Task<bool> Tst_AcceptRequest() => FirstAsker is { } id && await Manager.AcceptGameFriendRequest(id);

    private async Task<bool> Tst_DeleteRequest() => FirstAsker is { } id && await Manager.DeleteGameFriendRequest(id);

    private Task<bool> Tst_OnSendGlobalMessage() => playmates.GlobalChat.SendMessage(MessageType.ChatType, Tst_Message);

    /// <summary>
    /// Takes the first friend in the list. With no friends the pattern fails, and nothing is sent.
    /// </summary>
    private async Task<bool> Write(MessageType messageType, string messageData) =>
        Manager.GetMyFriends is [var friend, ..] && await Manager.Chats.SendChatToGameFriend(friend.ID, messageType, messageData);

    private void TouchResult(bool isEntered, string text) => playmates.Ui.Toast(Words.Plain($"Result : {isEntered}, message : {text}"));
}
