namespace Dornapel.Game.Levels.Data;

/// <summary>Whom a level is for. The numbers stand in the index of levels.</summary>
public enum CandyLevelTypeEnum
{
    MainUser = 0,
    TestingUser = 1,
    QATeam = 2,
    Tip = 3,
    Event = 8,
}
