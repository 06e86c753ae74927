namespace Dornapel.Game.Social.Teams;

/// <summary>What can be done to another player from a bubble.</summary>
public enum UserPossibleAction
{
    block,
    kick,
    promote,
    demote,
    delete,
    usewildcard,
    view,
    addfriend,
}
