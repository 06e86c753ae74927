using Dornapel.Game.DevTools.Checks;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

public class CheckTests
{
    [Fact]
    public void What_the_game_brings_along_is_in_order() => Assert.Empty(IAssetCheck.FindAll(new AssetFiles(TestBoard.Assets)));
}
