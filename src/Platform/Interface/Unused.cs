namespace Dornapel.Platform.Interface;

// Members that nothing calls. The rest of each class is in its own file.

public partial class SpriteButton
{
    public void EnableButton()
    {
        IsEnabled = true;
        Set(ref isShaded, false);
    }
}
