using System.Text.RegularExpressions;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Inbox;

/// <summary>A message from the staff. Whatever stands in its document, its words are harmless and its rewards sound.</summary>
/// <param name="messageSendTime">In ticks.</param>
/// <param name="sendTo">Players' ids; or, as the first, a platform's word, which makes it a note to all who play there.</param>
public sealed partial record Vexo_InboxMessage(long messageSendTime, string messageText, IReadOnlyList<string> sendTo)
{
    public const string patchNoteIdAndroidKey = "Android";
    public const string patchNoteIdIOSKey = "IOS";

    /// <summary>The platform that this game is.</summary>
    public const string patchNoteIdDesktopKey = "Desktop";

    public const int LongestText = 2000;

    public IReadOnlyList<InboxRewardDataType> messageRewardData { get; init; } = [];

    public IReadOnlyList<string> claimedBy { get; init; } = [];

    /// <summary>Of the game, as a note to all speaks of it.</summary>
    public string version { get; init; } = "";

    /// <summary>Of its document.</summary>
    public string Id { get => field ?? $"{messageSendTime}"; init; }

    public bool IsPatchNote => sendTo is [patchNoteIdAndroidKey or patchNoteIdIOSKey or patchNoteIdDesktopKey, ..];

    /// <summary>What it pays: known kinds only, each once and within its bound. A note to all pays nothing.</summary>
    public RewardList Rewards
    {
        get
        {
            RewardList sound =
                [.. GameUtilities.ConvertToRewardDataTypeList(messageRewardData).Where(one => !IsPatchNote && one.Amount > 0)];
            return [.. sound.Summed().Select(one => one with { Amount = Math.Min(one.Amount, MostOf(one.SelectRewardType)) })
                .Where(one => one.Amount > 0)];
        }
    }

    /// <summary>Its text with line breaks, colours and stress. All other tags are dropped.</summary>
    /// <remarks>A message of the game's own is given words of the table instead, which follow the language.</remarks>
    public Words Words
    {
        init;
        get
        {
            if (field is not null) return field;
            var parts = new List<Words>();
            var isStressed = false;
            var colour = (Colour?)null;
            var room = LongestText;
            foreach (var part in KnownTags().Split(Lines).Take(LongestText))
            {
                if (KnownTags().IsMatch(part))
                {
                    if (part.Contains("color")) colour = part[1] == '/' ? null : Colour.Of(part[7..^1]);
                    else isStressed = part[1] != '/';
                    continue;
                }

                var letters = string.Join('\n', part.Split('\n').Select(line => PlayerText.Clean(line, LongestText)));
                var words = Words.Plain(string.Concat(letters.EnumerateRunes().Take(room)));
                room -= letters.Length;
                parts.Add(colour is { } ink ? words.In(ink) : isStressed ? words.Stressed() : words);
            }

            return Words.Join(parts);
        }
    }

    /// <summary>Nothing is lost of it but the tags that it may have.</summary>
    public bool IsShownWhole => Words.ToString() == KnownTags().Replace(Lines, "");

    private string Lines => string.Join('\n', messageText.Replace(@"\n", "\n").Split('\n').Select(line => line.Trim()));

    /// <summary>The most of a kind that one message can pay; 0 for what is no reward.</summary>
    public static int MostOf(RewardTypes kind) => kind switch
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

    /// <summary>Without those who have claimed it: only they add themselves.</summary>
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
