using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The steps as a strip of tiles. The arrow goes along with the first five; from then on the strip slides under it.</summary>
public sealed class Vexo_SecretBoxStepBarController : Node
{
    private const int MaxStepToMoveArrow = 5;
    private const double LeftMoveDuration = 0.7;
    private const double ScrollTime = 0.05;
    private const float Pitch = 108;

    private readonly Ui ui;
    private readonly Node strip;
    private readonly Sprite marker;
    private readonly List<Vexo_HatLevelStepTile> tiles;

    public Vexo_SecretBoxStepBarController(Ui ui, int steps)
    {
        (this.ui, Clock) = (ui, ui.Stage.Clocks.Real);
        strip = Add(new Node { X = -Pitch * Math.Max(0, steps - 6) });
        marker = strip.Add(new Sprite(ui.Art["minigames/SecretStepMarker"]) { IsVisible = false });
        var arrow = marker.Put(ui.Picture("minigames/SecretArrow", 66), 80, 8);
        arrow.Begin().MoveBy(0, 8, 0.5, AutoEase.SineInOut).Then().MoveBy(0, -8, 0.5, AutoEase.SineInOut).Loop();
        tiles = [.. Enumerable.Range(1, steps).Select(label => strip.Put(new Vexo_HatLevelStepTile(ui, label), XOf(label), 0))];
    }

    /// <summary>Runs from the last step back to the first.</summary>
    /// <returns>How long that takes.</returns>
    public double StartBackToFrontAnimation()
    {
        var seconds = (tiles.Count + 1) * ScrollTime;
        Begin().Then(() => ui.Stage.Sound("SecretBoxScroll")).Wait(2 * ScrollTime).Loop(tiles.Count / 2 + 1);
        strip.MoveTo(0, 0, seconds, AutoEase.SineInOut).Then(() => GotoStep(0, 0));
        return seconds;
    }

    /// <param name="won">How many steps are behind the player.</param>
    public void GotoStep(int won, double seconds = LeftMoveDuration)
    {
        foreach (var tile in tiles.Take(won)) tile.StepCollected(isShown: seconds > 0);
        var inPlay = Math.Min(won + 1, tiles.Count);
        marker.IsVisible = true;
        marker.MoveTo(XOf(inPlay), 0, seconds, AutoEase.CubeInOut);
        strip.MoveTo(-Pitch * Math.Max(0, inPlay - MaxStepToMoveArrow), 0, seconds, AutoEase.CubeInOut);
    }

    private static float XOf(int label) => Pitch * (label + 0.5f);
}
