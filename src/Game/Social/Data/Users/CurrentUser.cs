namespace Dornapel.Game.Social.Data;

/// <summary>The player's own record. It is the same object as in <see cref="AllUsers"/>.</summary>
public sealed class CurrentUser(SocialData social)
{
    /// <summary>The record. It has no id until the player has signed in and it is loaded.</summary>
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
