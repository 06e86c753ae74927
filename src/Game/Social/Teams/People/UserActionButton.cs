/*
 * Pairs a kind of action, which decides the button's caption and colour, with its callback.
 */
namespace Dornapel.Game.Social.Teams;

public sealed record UserActionButton(UserPossibleAction buttonType, Action buttonClickAction);
