using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A bubble with a few buttons, beside a row or a picture. Any press closes it.</summary>
public static class UserActionPopup
{
    public static void ShowUserActionPopup(
        Ui ui, IEnumerable<UserActionButton> actions, Node target, InfoPopUpLayoutType layout = InfoPopUpLayoutType.HORIZONTAL)
    {
        var AllButtons = actions.DistinctBy(action => action.buttonType).Select(action => Button(ui, action)).ToList();
        if (AllButtons.Count == 0) return;
        var perLine = layout == InfoPopUpLayoutType.VERTICAL ? 1
            : AllButtons.Count == 3 ? 3
            : 2;
        foreach (var button in AllButtons) button.Width = perLine == 3 ? 246 : 330;
        ui.Bubble.Show(new Row(Gap.Small, AllButtons) { MaxPerLine = perLine }, target, layout);
    }

    /// <summary>
    /// Offers the given actions, the profile, and the actions of other features. If no actions are given, the profile opens at once.
    /// </summary>
    public static void ShowUserActions(
        this Community community, LBUserDetail user, Node target, params IReadOnlyList<UserActionButton> actions)
    {
        if (actions.Count == 0) community.OpenProfile(user);
        else ShowUserActionPopup(community.Ui,
        [
            .. actions, new(UserPossibleAction.view, () => community.OpenProfile(user)),
            .. community.UserActions.All.Select(offer => offer(user)).OfType<UserActionButton>(),
        ], target);
    }

    private static TextButton Button(Ui ui, UserActionButton action)
    {
        var tint = action.buttonType switch
        {
            UserPossibleAction.block or UserPossibleAction.kick or UserPossibleAction.delete => Tint.Red,
            UserPossibleAction.demote or UserPossibleAction.usewildcard => Tint.Gold,
            UserPossibleAction.view => Tint.Blue,
            _ => Tint.Green,
        };
        return ui.SmallButton(ui.Texts[$"UserAction/{action.buttonType}"], () =>
        {
            ui.Bubble.HidePopUp();
            action.buttonClickAction();
        }, tint);
    }
}
