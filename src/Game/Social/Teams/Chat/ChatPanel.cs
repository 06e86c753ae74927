using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>A whole chat: its messages, and below them either the buttons or the text field.</summary>
public class ChatPanel : Column
{
    /// <summary>The width of a page's content.</summary>
    public const float PageWidth = Stage.Width - 2 * Gap.Small;

    private const float BarHeight = 116;
    private const double FadeTime = 0.2;

    /// <summary>The time for which the field stays open after Enter, so that the player can write another message.</summary>
    private const double SecondsToStayOpen = 3;

    public IChatSource Source { get; }

    public TeamChatMessageUIHandler List { get; }

    public TextField ChatMessage_inp { get; }

    public TextButton AskHeartBtn { get; }

    public TextButton ChatBtn { get; }

    public Button StickerBtn { get; }

    public Button SendMessageBtn { get; }

    public bool IsWriting => bottombar2.IsSolid;

    internal Community Community { get; }

    internal Theme Theme { get; }

    internal float RowWidth { get; }

    internal Ui Ui => Community.Ui;

    internal SocialData Social => Community.Social;

    /// <summary>
    /// The chat of the player's team, or null for any other chat. Only a team's chat has gifts, requests to join, and deleting.
    /// </summary>
    internal TeamChat? Team => Source as TeamChat;

    /// <summary>The bar with the buttons.</summary>
    private readonly Control bottombar1;

    /// <summary>The bar with the text field, in the same place.</summary>
    private readonly Control bottombar2;

    private readonly TextButton WaitAskHeartBtn;
    private readonly HashSet<ChatInifiniteScrollData> busyMessages = [];
    private readonly (string? Player, string Chat) unsentKey;
    private Motion? closing;
    private bool isSending;
    private bool isAsking;

    /// <summary>Creates a panel that takes the height left in its column.</summary>
    public ChatPanel(Community community, IChatSource source, Theme theme, float width = PageWidth) : base(Gap.Small)
    {
        Community = community;
        Source = source;
        unsentKey = (Social.PlayerId, source.Name);
        Theme = theme;
        RowWidth = width - 48;
        Width = width;
        FillsHeight = true;
        Clock = Ui.Stage.Clocks.Real;

        var texts = Ui.Texts;
        var buttonsWidth = width - BarHeight - 2 * Gap.Small;
        AskHeartBtn = WideButton(Tint.Green, texts["Chat/Ask"], share: 0.53f, "rewards/Life", AskHeartBtnClick);
        WaitAskHeartBtn = WideButton(Tint.Grey, "", share: 0.53f, "people/Timer", () => Ui.Toast("Chat/AskLater"));
        ChatBtn = WideButton(Tint.Blue, texts["Chat/Message"], share: 0.47f, "people/Write", ChatBtnClick);
        StickerBtn = Ui.RoundButton("Stickers", "people/Stickers", StickerBtnClick, size: BarHeight);
        StickerBtn.Face = Ui.Art["ui/ButtonRoundGold"];

        var roundButtonSize = BarHeight - Gap.Tiny;
        ChatMessage_inp = new Field(this, width - 2 * (roundButtonSize + Gap.Small));
        ChatMessage_inp.Entered += _ => SendMessageBtnClick(SecondsToStayOpen);
        ChatMessage_inp.Edited += _ => closing?.Stop();
        SendMessageBtn = Ui.RoundButton("Send", "people/Send", SendBtnClick, Tint.Green, roundButtonSize);
        var MessageCloseBtn = Ui.RoundButton("Stop writing", "people/Cross", Bottombar2Close, Tint.Red, roundButtonSize);

        var bars = new Node { Size = new(width, BarHeight) };
        bottombar1 = Bar(AskHeartBtn, WaitAskHeartBtn, ChatBtn, StickerBtn);
        bottombar2 = Bar(MessageCloseBtn, ChatMessage_inp, SendMessageBtn);
        bottombar2.IsVisible = false;
        bottombar2.IsSolid = false;
        bottombar2.Opacity = 0;

        List = new(this);
        Put(new Well(Ui.Art["people/ChatPattern"], List) { Ground = Ui.Art[theme.Well] }, bars);
        Ui.Follow(this, SetAskHeartBtn);
        KeepUnsent();

        // Two wide buttons are shown at a time. Each takes its share of the width that they have together.
        TextButton WideButton(Tint tint, Words words, float share, string icon, Action press)
        {
            var buttonWidth = buttonsWidth * share;
            var button = new TextButton(Ui.Stage, tint, words, buttonWidth, BarHeight - Gap.Small, Ui.Art[icon]) { Height = BarHeight };
            button.Pressed += press;
            return button;
        }

        Control Bar(params IEnumerable<Node> parts)
        {
            var bar = bars.Add(new Control { Pivot = TopLeft });
            bar.Add(new Row(Gap.Small, parts) { Size = bars.Size, Pivot = TopLeft });
            return bar;
        }
    }

    /// <summary>Closes the text field. Its text is kept for the next time.</summary>
    public void Bottombar2Close()
    {
        if (IsWriting) BottomBarCloseToggle(hidden: bottombar2, shown: bottombar1, focus: ChatBtn);
    }

    public void SelectedEmojiSticker(int index)
    {
        if (CanDo(ChatAction.Write)) GenerateMessage(MessageType.EmojiType, $"{index}");
    }

    /// <summary>Called after a toast has shown the chat's own reason for a refusal.</summary>
    protected virtual void Refused(string reason)
    {
    }

    /// <summary>Whether the player can perform this action now. If not, a toast says why.</summary>
    internal bool CanDo(ChatAction action)
    {
        if (action == ChatAction.Write && !Ui.Game.Globalvariables.IsChatEnabled)
        {
            Ui.Toast("Chat/SwitchedOff");
            return false;
        }

        if (!Ui.Game.GameUtilities.CanDoOnlineAction()) return false;
        Ui.Game.Calendar.FetchServerTime();
        var reason = Ui.Game.Calendar.IsInDoubt ? "Please wait!" : Source.Refusal(action);
        if (reason is null) return true;
        Ui.Toast(reason);
        Refused(reason);
        return false;
    }

    /// <summary>The button of the row that is waiting for the cloud, or has just received its answer.</summary>
    private protected Node? BusyButton => List.Shown.LastOrDefault(shown => IsBusyWith(shown.Row.Message)).Row?.Btn;

    internal bool IsBusyWith(MessageTypesClass message) => busyMessages.Contains(new(message));

    /// <summary>Sends the cloud a request about a message. Each message has only one request at a time.</summary>
    internal void SendRequest<T>(MessageTypesClass message, Func<MessageTypesClass, Task<T>> send, Action<T> then)
    {
        if (!busyMessages.Add(new(message))) return;
        List.UpdateMessageView();
        send(message).ThenWith(Life, Ui.Game.Log, answer =>
        {
            // The message stays busy for another moment, because the chat itself changes only after the answer.
            Clock.After(0.5, () => busyMessages.Remove(new(message)), Life);
            then(answer);
        });
    }

    /// <summary>Keeps unsent text, so that a player can look something up while writing a message.</summary>
    private void KeepUnsent()
    {
        ChatMessage_inp.Text = Community.UnsentTexts.Remove(unsentKey, out var kept) ? kept : "";
        Life.AtEnd(StoreUnsent);
    }

    private void StoreUnsent()
    {
        if (!isSending && ChatMessage_inp.Text != "") Community.UnsentTexts[unsentKey] = ChatMessage_inp.Text;
    }

    private void ChatBtnClick()
    {
        if (CanDo(ChatAction.Write)) Bottombar1Close();
    }

    /// <summary>Opens the text field in place of the buttons.</summary>
    private void Bottombar1Close() => BottomBarCloseToggle(hidden: bottombar1, shown: bottombar2, focus: ChatMessage_inp);

    private void StickerBtnClick()
    {
        if (!CanDo(ChatAction.Write)) return;
        Ui.PopupManager.WhichPopupOn<ChooseStickerPopup>(SelectPopup.ChooseStickerPopup, isOffOtherPopup: false,
            popup => popup.InitOnSelectedEmojiAction(SelectedEmojiSticker), Life);
    }

    private void SendBtnClick() => SendMessageBtnClick(secondsToStayOpen: 0);

    private void SendMessageBtnClick(double secondsToStayOpen)
    {
        var text = ChatMessage_inp.Text;
        Ui.Input.Focus = ChatMessage_inp;
        if (isSending || !CanDo(ChatAction.Write) || !Ui.RequireSendableText(ChatMessage_inp)) return;
        isSending = true;
        GenerateMessage(MessageType.ChatType, Source.Trim(text), isDone =>
        {
            isSending = false;
            if (!isDone)
            {
                // A chat that was closed while sending hasn't kept the text yet. A newer unsent text isn't replaced.
                if (Life.HasEnded && !Community.UnsentTexts.ContainsKey(unsentKey)) StoreUnsent();
                return;
            }
            if (Life.HasEnded || !ChatMessage_inp.Text.StartsWith(text, StringComparison.Ordinal)) return;
            // The player may have typed more in the meantime.
            ChatMessage_inp.Text = ChatMessage_inp.Text[text.Length..];
            if (ChatMessage_inp.Text == "") closing = Begin().Wait(secondsToStayOpen).Then(Bottombar2Close);
        });
    }

    private void AskHeartBtnClick()
    {
        if (isAsking || !Source.AskTimer.IsWaitAskHeartOver || !CanDo(ChatAction.AskForLives)) return;
        isAsking = true;
        var request = ChatHandler.SetHeartCountIntoStringFormat(count: 0, Source.LivesPerRequest);
        GenerateMessage(MessageType.RequestingHeartType, request, _ =>
        {
            isAsking = false;
            SetAskHeartBtn();
        });
    }

    private void GenerateMessage(MessageType kind, string text, Action<bool>? then = null)
    {
        // The player learns of a failure even if the chat has been closed in the meantime.
        Post().ThenWith(Community.App.Life, Ui.Game.Log, isDone =>
        {
            if (!isDone) Ui.Toast("Chat/NotSent");
            else if (!Life.HasEnded)
            {
                List.GoToBottom();
                Ui.Stage.Sound("xmassPassRewardButtonTap");
            }
            then?.Invoke(isDone);
        });

        // The cooldown begins even if the chat has been closed in the meantime.
        async Task<bool> Post()
        {
            if (!await Source.SendMessage(kind, text)) return false;
            if (kind != MessageType.RequestingHeartType) return true;
            Source.AskTimer.ResetTimer();
            Social.Run(Social.UserManager.UpdatedUserIfRequire());
            return true;
        }
    }

    private void SetAskHeartBtn()
    {
        var isHeartBtnOn = Source.AskTimer.IsWaitAskHeartOver;
        AskHeartBtn.IsVisible = isHeartBtnOn;
        WaitAskHeartBtn.IsVisible = !isHeartBtnOn;
        if (!isHeartBtnOn)
            WaitAskHeartBtn.Text = Source.AskTimer.Left.GetRemainingTimeString(TimerTextStringType.DIGITAL_CLOCK_FORMAT);
    }

    private void BottomBarCloseToggle(Control hidden, Control shown, Control focus)
    {
        closing?.Stop();
        hidden.IsSolid = false;
        shown.IsSolid = true;
        shown.IsVisible = true;
        // When the fade ends, the player may have switched back already.
        hidden.FadeOut(FadeTime).Then(() => hidden.IsVisible = hidden.IsSolid);
        shown.FadeIn(FadeTime);
        Ui.Input.Focus = focus;
    }

    private sealed class Field : TextField
    {
        private readonly ChatPanel panel;

        public Field(ChatPanel panel, float width) : base(panel.Ui.Stage, width, panel.Ui.Texts["Chat/Hint"], PlayerText.MaxMessageLength,
            look: new("people/Field", Ink.Cocoa) { FontSizeShare = 0.4f })
        {
            this.panel = panel;
            Name = "Your message";
            // The field counts letters, but a message counts UTF-16 codes, of which a letter may need several.
            Edited += text =>
            {
                if (text.Length > PlayerText.MaxMessageLength) Text = text[..PlayerText.MaxMessageLength];
            };
        }

        protected override bool Take(KeyPress key)
        {
            if (key.Key != Key.Escape) return base.Take(key);
            panel.Bottombar2Close();
            return true;
        }
    }

    /// <summary>The background of the messages, with its pattern.</summary>
    private sealed class Well : Column
    {
        private readonly Picture pattern;

        public Well(Picture pattern, Node list) : base(Gap.None, list)
        {
            this.pattern = pattern;
            Padding = new(4, 12, 4, 4);
            FillsWidth = true;
            FillsHeight = true;
        }

        protected override void Paint(Painter painter)
        {
            base.Paint(painter);
            painter.BeginClip(12, 16, Width - 24, Height - 28);
            for (var middleX = pattern.Width / 2; middleX - pattern.Width / 2 < Width; middleX += pattern.Width)
                for (var middleY = pattern.Height / 2; middleY - pattern.Height / 2 < Height; middleY += pattern.Height)
                    painter.Draw(pattern, middleX, middleY, pattern.Width, pattern.Height);
            painter.EndClip();
        }
    }
}
