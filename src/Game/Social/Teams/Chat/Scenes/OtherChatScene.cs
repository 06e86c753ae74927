/*
 * Shows a chat panel in a dialog of its own, fed by a list in memory, and checks that the player
 * can help and can open the team of an invitation. The panel knows its source only as an
 * IChatSource, here Notebook. Notebook raises Changed after each write or help, and the message
 * list then reads Messages again. EnterWithChat still runs first, because the panel also needs the
 * community and the player.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A chat other than the team's, with the smallest possible source: a list of messages.</summary>
public sealed class OtherChatScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        var source = new Notebook(Social);
        source.Write("Marcus", MessageType.ChatType, "Bonjour, bakers!");
        source.Write("Priya", MessageType.RequestInviteToJoinTeam, "testteam2");
        // This team doesn't exist, so the invitation gets no row.
        source.Write("Priya", MessageType.RequestInviteToJoinTeam, "nowhere");
        // With a total of 1, the player's single help is enough to fill the request.
        source.Write("Greta", MessageType.RequestingHeartType, ChatHandler.SetHeartCountIntoStringFormat(count: 0, total: 1));
        var dialog = Ui.Open(new Dialog(Ui, Ui.Texts["Team/Chat"], Theme.Blue, width: 1000));
        dialog.Content.Height = 1500;
        dialog.Content.Padding = new(44, 100, 44, 60);
        dialog.Content.Put(new ChatPanel(Community, source, Theme.Blue, width: 912));

        Step("help", () => Tap("Help"));
        // Four messages are written and the invitation to "nowhere" gets no row, so three remain.
        // Helping edits the request in place and adds none.
        Expect("the request is full, and keeps its row", () => Says("Full") && Panel.List.Items.Count == 3);
        Step("view the team that looks for members", () => Tap("View team"));
        Expect("its page lies over the chat", () =>
            Ui.Panels.OfType<AboutJoinTeamPopup>().Any(page => page.View?.teamDetail.TeamID == "testteam2"));
    }

    private sealed class Notebook(SocialData social) : IChatSource
    {
        public Signal Changed { get; } = new(social.Game.Log);

        /// <summary>
        /// The messages are in memory from the start, so the list never has to show that it is
        /// waiting.
        /// </summary>
        public bool IsLoaded => true;

        public IEnumerable<MessageTypesClass> Messages => messages;

        public AskHeartTimer AskTimer { get; } = new(social.Game, "AskedInScene", TimeSpan.FromMinutes(1));

        public int LivesPerRequest => 1;

        private readonly List<MessageTypesClass> messages = [];

        public void Write(string sender, MessageType kind, string text)
        {
            // Each message is a second newer than the one before.
            var secondsAgo = 60 - messages.Count;
            // The age is computed before the message is added: the first is 60 seconds old, the
            // fourth 57.
            messages.Add(new(teamID: "", sender, username: "", social.Now - secondsAgo, kind, text));
            Changed.Raise();
        }

        public Task<bool> SendMessage(MessageType kind, string text)
        {
            Write(social.PlayerId!, kind, text);
            return Task.FromResult(true);
        }

        /// <summary>
        /// Writes the player into the text of the request itself, so the same message stays in the
        /// list. If With returns null, the text is left as it was and the result is false.
        /// </summary>
        public Task<bool> SendHelpAndRequestMessage(MessageTypesClass request)
        {
            var heartRequest = ChatHandler.GetHeartCountFromStringFormat(request.Message);
            var textWithHelper = heartRequest.With(social.PlayerId!, social.Game.Calendar.Now);
            if (textWithHelper is not null) request.Message = textWithHelper;
            Changed.Raise();
            return Task.FromResult(textWithHelper is not null);
        }
    }
}
