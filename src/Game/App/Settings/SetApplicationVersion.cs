using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Says in small letters which version of the game this is.</summary>
public sealed class SetApplicationVersion : Label
{
    public SetApplicationVersion(Ui ui)
        : base(ui.Stage.Lettering, ui.Texts["Settings/Version", ("version", ui.Game.Options.Version)], TypeSize.Tiny) =>
        Colour = Ink.Caramel;
}
