using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>The large button that leads to the next level.</summary>
public sealed class MyLevelButton : TextButton
{
    public MyLevelButton(GameApp app) : base(app.Ui.Stage, Tint.Green, "", 580, 188)
    {
        (Name, IsMain) = ("Level", true);
        Pressed += () => app.Enter(Door.Level);
        app.Ui.Follow(this, () => Words = app.Ui.Texts["Level/Number", app.Game.MyDB.CurrentLevel]);
    }
}
