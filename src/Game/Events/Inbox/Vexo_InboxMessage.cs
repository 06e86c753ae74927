using System.Text.RegularExpressions;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Inbox;

/// <summary>A message from the staff. Its document may contain anything, so the text is cleaned and the rewards are limited.</summary>
/// <param name="messageSendTime">The time of sending, in ticks.</param>
/// <param name="sendTo">The ids of the receivers. In a note to all players on a platform, the platform's name comes first.</param>
public sealed partial record Vexo_InboxMessage(long messageSendTime, string messageText, IReadOnlyList<string> sendTo)
{
    public const string patchNoteIdAndroidKey = "Android";
    public const string patchNoteIdIOSKey = "IOS";

    /// <summary>The platform of this game.</summary>
    public const string patchNoteIdDesktopKey = "Desktop";

    public const int MaxTextLength = 2000;

    public IReadOnlyList<InboxRewardDataType> messageRewardData { get; init; } = [];

    public IReadOnlyList<string> claimedBy { get; init; } = [];

    /// <summary>The version of the game that a note is about.</summary>
    public string version { get; init; } = "";

    /// <summary>The id of the message's document.</summary>
    public string Id { get => field ?? $"{messageSendTime}"; init; }

    public bool IsPatchNote => sendTo is [patchNoteIdAndroidKey or patchNoteIdIOSKey or patchNoteIdDesktopKey, ..];

    /// <summary>The rewards, limited to known kinds and allowed amounts. A note to all players pays nothing.</summary>
    public RewardList Rewards
    {
        get
        {
            if (IsPatchNote) return [];
            RewardList rewards = [.. GameUtilities.ConvertToRewardDataTypeList(messageRewardData).Where(one => one.Amount > 0)];
            var limited = rewards.Summed().Select(one => one with { Amount = Math.Min(one.Amount, MaxOf(one.SelectRewardType)) });
            return [.. limited.Where(one => one.Amount > 0)];
        }
    }

    /// <summary>The text with line breaks, colours and emphasis. All other tags are removed.</summary>
    /// <remarks>The game's own messages set this from the table of texts, so that they follow the language.</remarks>
    public Words Words
    {
        init;
        get
        {
            if (field is not null) return field;
            var parts = new List<Words>();
            var isStressed = false;
            Colour? colour = null;
            const int MaxParts = 2000;
            var lettersLeft = MaxTextLength;
            // Split returns the tags too, because their pattern is a group.
            foreach (var part in KnownTags().Split(TrimmedText).Take(MaxParts))
            {
                if (KnownTags().IsMatch(part))
                {
                    var isEndTag = part[1] == '/';
                    // Bold and resized words are both stressed.
                    if (!part.Contains("color")) isStressed = !isEndTag;
                    else colour = isEndTag ? null : Colour.Of(part["<color=".Length..^1]);
                    continue;
                }

                var letters = string.Join('\n', part.Split('\n').Select(line => PlayerText.Clean(line, MaxTextLength)));
                var words = Words.Plain(string.Concat(letters.EnumerateRunes().Take(lettersLeft)));
                lettersLeft -= letters.Length;
                if (colour is { } ink) words = words.In(ink);
                else if (isStressed) words = words.Stressed();
                parts.Add(words);
            }

            return Words.Join(parts);
        }
    }

    /// <summary>Whether the player sees the whole text, apart from its tags.</summary>
    public bool IsShownWhole => Words.ToString() == KnownTags().Replace(TrimmedText, "");

    private string TrimmedText => string.Join('\n', messageText.Replace(@"\n", "\n").Split('\n').Select(line => line.Trim()));

    /// <summary>The maximum amount of a reward in one message, or 0 if a message can't contain it.</summary>
    public static int MaxOf(RewardTypes kind) => kind switch
    {
        RewardTypes.Coin => 50_000,
        RewardTypes.Life => Globalvariables.DefaultMaxLives,
        < RewardTypes.Star or > RewardTypes.Life => 0,
        _ => kind.IsMinutes() ? 7 * 24 * 60 : 100,
    };

    public static Vexo_InboxMessage From(Document message) =>
        new(message.Long(nameof(messageSendTime)), message.Text(nameof(messageText)), message.Texts(nameof(sendTo)))
        {
            Id = message.Id,
            claimedBy = message.Texts(nameof(claimedBy)),
            version = PlayerText.Clean(message.Text(nameof(version)), 20),
            messageRewardData = [.. message.Maps(nameof(messageRewardData)).Select(gift =>
                new InboxRewardDataType(
                    (RewardTypes)gift.Int("SelectRewardType", -1), (int)Math.Clamp(gift.Long("Amount"), 0, int.MaxValue)))],
        };

    /// <summary>The fields without <see cref="claimedBy"/>, because only players add themselves to it.</summary>
    public Fields ToFields() => new()
    {
        [nameof(messageSendTime)] = messageSendTime,
        [nameof(messageText)] = messageText,
        [nameof(sendTo)] = sendTo,
        [nameof(version)] = version,
        [nameof(messageRewardData)] = messageRewardData
            .Select(gift => new Fields { ["SelectRewardType"] = (int)gift.SelectRewardType, ["Amount"] = gift.Amount }).ToList(),
    };

    [GeneratedRegex("(</?b>|<size=[^<>]{1,9}>|</size>|<color=#[0-9a-fA-F]{6}>|</color>)")]
    private static partial Regex KnownTags();
}
