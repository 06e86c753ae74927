/*
 * Shows a step's number on a disc, over a background picture chosen by that number. Collecting the
 * step swaps the disc for another one, once and for good.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A numbered tile of <see cref="Vexo_SecretBoxStepBarController"/>.</summary>
public sealed class Vexo_HatLevelStepTile : Sprite
{
    private readonly Ui ui;
    private readonly int myIndex;
    private Sprite tileCircle;
    private bool isCollected;

    public Vexo_HatLevelStepTile(Ui ui, int myIndex) : base(ui.Art[GetMyTileSprite(myIndex)])
    {
        this.ui = ui;
        this.myIndex = myIndex;
        tileCircle = Circle("minigames/SecretStep", ui.Text($"{myIndex}", 36));
    }

    public void StepCollected(bool isAnimated)
    {
        // A second call would otherwise build the disc and play its pop again.
        if (isCollected) return;
        tileCircle.Remove();
        isCollected = true;
        tileCircle = Circle("minigames/SecretStepDone", ui.Heading($"{myIndex}", 36, Theme.Green));
        if (isAnimated) tileCircle.Pop();
    }

    /// <summary>
    /// Step 5 gives 4 / 5 + 1 = 1 and step 6 gives 2. The cap of 4 keeps steps 21 to 29 at picture
    /// 5.
    /// </summary>
    private static string GetMyTileSprite(int step)
    {
        // The picture changes at steps 6, 11, 16, 21 and 30.
        var number = step >= 30 ? 6 : Math.Min((step - 1) / 5, 4) + 1;
        return $"minigames/SecretTile{number}";
    }

    private Sprite Circle(string picture, Label tileIndexTxt)
    {
        var disc = this.Put(ui.Picture(picture, 76), 52, 56);
        disc.Put(tileIndexTxt, 38, 37);
        return disc;
    }
}
