using System.Globalization;
using System.Text.Json.Serialization;

namespace Dornapel.Game.Foundation;

/// <summary>One reward: a kind and its amount.</summary>
public readonly record struct RewardDataType(RewardTypes SelectRewardType, int Amount)
{
    /// <summary>The amount as text, such as 250, or 01h:30m for an unlimited kind.</summary>
    [JsonIgnore]
    public string AmountString =>
        SelectRewardType.IsMinutes() ? TimerTexts.FormatMinutesSmart(Amount) : Amount.ToString(CultureInfo.InvariantCulture);
}
