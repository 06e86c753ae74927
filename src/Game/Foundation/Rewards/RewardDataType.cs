using System.Globalization;
using System.Text.Json.Serialization;

namespace Dornapel.Game.Foundation;

/// <summary>One reward: so much of this.</summary>
public readonly record struct RewardDataType(RewardTypes SelectRewardType, int Amount)
{
    /// <summary>As in 250, or 01h:30m of an unlimited kind.</summary>
    [JsonIgnore]
    public string AmountString =>
        SelectRewardType.IsMinutes() ? TimerTexts.FormatMinutesSmart(Amount) : Amount.ToString(CultureInfo.InvariantCulture);
}
