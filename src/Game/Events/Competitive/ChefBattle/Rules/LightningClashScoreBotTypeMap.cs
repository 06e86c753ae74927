using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The kinds of rivals for players whose score is inside a range. The limits themselves are excluded.</summary>
public sealed record LightningClashScoreBotTypeMap(BotRange AvgScore, IReadOnlyList<BotType> BotTypesToReturn)
{
    public bool IsInRange(float score) => AvgScore.Min < score && score < AvgScore.Max;

    public BotType GetBotType(Dice dice) => dice.Pick(BotTypesToReturn);
}
