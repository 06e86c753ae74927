namespace Dornapel.Game.Social.Teams;

/// <summary>An action on another player, offered in a bubble. The game never offers block, delete or usewildcard.</summary>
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
