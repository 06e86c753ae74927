using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The picture of the player's account, as one choice among the avatars. It hides itself where there is none.</summary>
public sealed class NewProfilePicScript : Sprite
{
    /// <param name="block">What goes with it, such as the button that it stands on.</param>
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
