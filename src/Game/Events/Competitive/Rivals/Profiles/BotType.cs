/*
 * Grades the rival profiles, each of which carries one value.
 */
namespace Dornapel.Game.Events.Competitive;

public enum BotType
{
    EASY = 0,
    INTERMEDIATE = 1,
    HARD = 2,
    PRO = 3,
}
