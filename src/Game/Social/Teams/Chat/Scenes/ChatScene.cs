using Dornapel.Game.Economy;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A small scene with the Cupcake Club, its chat and the inbox for lives.</summary>
public abstract class ChatScene : PeopleScene
{
    protected TeamChatFeature Feature { get; private set; } = null!;

    protected ChatPanel Panel => Seen().OfType<ChatPanel>().Single();

    protected LBUserDetail Me => Social.CurrentUser.User;

    protected void EnterWithChat(bool isMember = true)
    {
        PlugChat();
        Enter(isMember);
    }

    protected void PlugChat()
    {
        App.Plug(new LivesFeature());
        // The first use of Community plugs in the features that the chat needs.
        _ = Community;
        Feature = App.Plug(new TeamChatFeature());
    }

    protected void Say(string sender, int secondsAgo, MessageType kind, string text = "-") =>
        Await(Social.Team_Chat_Operations.PostMessage(new(ClubId, userID: sender, username: sender, Social.Now - secondsAgo, kind, text)));

    /// <summary>Returns the text of a request for five lives with these helpers.</summary>
    protected string HelpedBy(params IEnumerable<string> helpers)
    {
        var text = ChatHandler.SetHeartCountIntoStringFormat(count: 0, total: 5);
        foreach (var helper in helpers)
        {
            var request = ChatHandler.GetHeartCountFromStringFormat(text);
            text = request.With(helper, Game.Calendar.Now)!;
        }
        return text;
    }

    protected MainMessage RowOf(string sender, MessageType kind) =>
        Panel.List.Shown.Last(shown => shown.Row.Message.UserID == sender && shown.Row.Message.Messagetype == kind).Row;
}
