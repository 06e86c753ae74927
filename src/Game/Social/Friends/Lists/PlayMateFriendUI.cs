using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>A friend's row: the rank among the friends, and a button that opens the chat.</summary>
public sealed class PlayMateFriendUI : PlayerRow
{
    /// <param name="index">The friend's rank, from 0. The first three friends have medals.</param>
    public PlayMateFriendUI(Playmates playmates, LBUserDetail user, int index)
        : base(playmates, user, SetRank(playmates.Ui, index))
    {
        var MsgBtn = Inside.Add(
            Ui.RoundButton($"Chat with {user.DisplayName}", "people/Write", () => playmates.OnButtonClick_ChatWithUser(user), size: 104));
        SetNewMessagesCountUI(MsgBtn);
    }

    /// <summary>Returns the medal or the number for a rank.</summary>
    private static Column SetRank(Ui ui, int index) =>
        new(Gap.None, index < 3 ? ui.Picture(TeamModuleScriptable.RankSprite(index + 1), 88) : ui.Caption($"{index + 1}")) { Width = 88 };

    private void SetNewMessagesCountUI(Node MsgBtn) =>
        MsgBtn.Add(Playmates.Pulsing(() => Playmates.Manager.Chats.GetNewMessagesCount(userDetail.ID), size: 48));
}
