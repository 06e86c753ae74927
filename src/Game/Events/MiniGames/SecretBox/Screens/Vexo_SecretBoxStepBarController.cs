using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The steps as a strip of tiles. The arrow moves along the first five; after them the strip slides under the arrow.</summary>
public sealed class Vexo_SecretBoxStepBarController : Node
{
    private const int maxStepToMoveArrow = 5;
    private const double leftMoveDuration = 0.7;
    private const double ScrollTime = 0.05;
    private const float TileDistance = 108;

    private readonly Ui ui;
    private readonly Node tileParent;

    /// <summary>The marker behind the step in play.</summary>
    private readonly Sprite BackParicale;

    private readonly List<Vexo_HatLevelStepTile> spawnedTiles = [];

    public Vexo_SecretBoxStepBarController(Ui ui, int steps)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        // The strip opens at its end, with the last step near the right edge.
        tileParent = Add(new Node { X = -TileDistance * Math.Max(0, steps + 1.5f - ui.Stage.Root.Width / TileDistance) });
        BackParicale = tileParent.Add(new Sprite(ui.Art["minigames/SecretStepMarker"]) { IsVisible = false });
        var barArrow = BackParicale.Put(ui.Picture("minigames/SecretArrow", 66), 80, 8);
        barArrow.Begin().MoveBy(0, 8, 0.5, AutoEase.SineInOut).Then().MoveBy(0, -8, 0.5, AutoEase.SineInOut).Loop();
        for (var step = 1; step <= steps; step++)
            spawnedTiles.Add(tileParent.Put(new Vexo_HatLevelStepTile(ui, step), XOf(step), 0));
    }

    /// <summary>Runs from the last step back to the first.</summary>
    /// <returns>The length of the motion, in seconds.</returns>
    public double StartBackToFrontAnimation()
    {
        var seconds = (spawnedTiles.Count + 1) * ScrollTime;
        // One sound for every two tiles that pass.
        Begin().Then(() => ui.Stage.Sound("SecretBoxScroll")).Wait(2 * ScrollTime).Loop(spawnedTiles.Count / 2 + 1);
        tileParent.MoveTo(0, 0, seconds, AutoEase.SineInOut).Then(() => GotoNextStep(won: 0, seconds: 0));
        return seconds;
    }

    /// <param name="won">The number of steps won.</param>
    public void GotoNextStep(int won, double seconds = leftMoveDuration)
    {
        foreach (var tile in spawnedTiles.Take(won)) tile.StepCollected(isAnimated: seconds > 0);
        var stepInPlay = Math.Min(won + 1, spawnedTiles.Count);
        BackParicale.IsVisible = true;
        BackParicale.MoveTo(XOf(stepInPlay), 0, seconds, AutoEase.CubeInOut);
        tileParent.MoveTo(-TileDistance * Math.Max(0, stepInPlay - maxStepToMoveArrow), 0, seconds, AutoEase.CubeInOut);
    }

    private static float XOf(int step) => TileDistance * (step + 0.5f);
}
