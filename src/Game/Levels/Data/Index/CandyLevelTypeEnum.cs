namespace Dornapel.Game.Levels.Data;

/// <summary>The list that a level belongs to. The index of levels contains these names.</summary>
public enum CandyLevelTypeEnum
{
    MainUser = 0,
    TestingUser = 1,
    QATeam = 2,
    Tip = 3,
    Event = 8,
}
