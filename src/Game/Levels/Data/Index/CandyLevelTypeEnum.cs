namespace Dornapel.Game.Levels.Data;

/// <summary>The audience of a level. The numbers are stored in the index of levels.</summary>
public enum CandyLevelTypeEnum
{
    MainUser = 0,
    TestingUser = 1,
    QATeam = 2,
    Tip = 3,
    Event = 8,
}
