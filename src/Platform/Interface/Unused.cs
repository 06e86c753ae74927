namespace Dornapel.Platform.Interface;

// Given names that nothing calls. What the game does stands in each class's own file.

public partial class SpriteButton
{
    public void EnableButton()
    {
        IsEnabled = true;
        Set(ref isShaded, false);
    }
}
