namespace Dornapel.Game.Social.Data;

/// <summary>The player's own record: the same object as the one among all players.</summary>
public sealed class CurrentUser(SocialData social)
{
    /// <summary>Without an id until the player has signed in and his record is loaded.</summary>
    public LBUserDetail User { get; private set; } = new();

    public bool IsCurrentUserLoaded => !string.IsNullOrWhiteSpace(User.ID);

    public void SetCurrentUser(LBUserDetail user)
    {
        User = user;
        user.Country = social.Country;
        social.AllUsers.AddOrUpdateUserToAllUser(user);
    }

    public void Initialize() => User = new() { Country = social.Country };
}
