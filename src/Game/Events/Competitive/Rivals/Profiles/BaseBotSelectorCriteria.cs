using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Selects the strength of a rival: at random, unless a derived type considers the player's score.</summary>
public record BaseBotSelectorCriteria
{
    public virtual BotType SelectBot(float score, Dice dice) => dice.Pick(Enum.GetValues<BotType>());
}
