using Dornapel.Game.Economy;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A small scene of the Cupcake Club with its chat and the inbox.</summary>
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
        // Plugs the features in that the chat needs.
        _ = Community;
        Feature = App.Plug(new TeamChatFeature());
    }

    protected void Say(string sender, int secondsAgo, MessageType kind, string text = "-") =>
        Await(Social.Team_Chat_Operations.PostMessage(new(Club, sender, sender, Social.Now - secondsAgo, kind, text)));

    protected string HelpedBy(params IEnumerable<string> helpers) => helpers.Aggregate(
        "0/5/", (text, helper) => ChatHandler.GetHeartCountFromStringFormat(text).With(helper, Game.Calendar.Now)!);

    protected MainMessage RowOf(string sender, MessageType kind) =>
        Panel.List.Shown.Last(shown => shown.Row.Message.UserID == sender && shown.Row.Message.Messagetype == kind).Row;
}
