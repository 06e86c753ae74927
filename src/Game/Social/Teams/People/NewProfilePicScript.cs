using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The picture of the player's account, as a choice among the avatars. It is hidden if the account has none.</summary>
public sealed class NewProfilePicScript : Sprite
{
    /// <param name="block">The node to hide instead, such as the button that contains the picture.</param>
    public NewProfilePicScript(Community community, float size, Node? block = null) : base(community.Ui.Art["people/Avatar0"])
    {
        Size = new(size);
        community.Pictures.LoadImageUsingTask(community.Pictures.OwnAddress, Life, picture =>
        {
            Picture = picture ?? Picture;
            (block ?? this).IsVisible = picture is not null;
        });
    }
}
