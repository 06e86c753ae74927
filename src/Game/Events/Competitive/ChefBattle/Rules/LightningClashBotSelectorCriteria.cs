using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Selects a rival by the first range of scores that contains the player's score.</summary>
public sealed record LightningClashBotSelectorCriteria(IReadOnlyList<LightningClashScoreBotTypeMap> LightningClashScoreBotTypeMaps)
    : BaseBotSelectorCriteria
{
    public override BotType SelectBot(float score, Dice dice) =>
        LightningClashScoreBotTypeMaps.FirstOrDefault(map => map.IsInRange(score))?.GetBotType(dice) ?? base.SelectBot(score, dice);
}
