using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Shows the version of the game in small letters.</summary>
public sealed class SetApplicationVersion : Label
{
    public SetApplicationVersion(Ui ui)
        : base(ui.Stage.Lettering, ui.Texts["Settings/Version", ("version", ui.Game.Options.Version)], TypeSize.Tiny) =>
        Colour = Ink.Caramel;
}
