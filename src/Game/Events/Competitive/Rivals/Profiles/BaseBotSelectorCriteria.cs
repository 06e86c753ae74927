using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Says how strong a rival a player with some score should meet.</summary>
public record BaseBotSelectorCriteria
{
    public virtual BotType SelectBot(float score, Dice dice) => dice.Pick(Enum.GetValues<BotType>());
}
