/*
 * Draws one step of the ladder as a cake, with the chest and its rays on a shared node that drops
 * onto the cake. The page passes the number of claimed steps to SetChestState, which decides
 * whether the chest is open, current or still waiting. SpringUp plays as the page comes in. Leap
 * takes the chest away before its reward is shown, and the next SetChestState puts it back.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>One cake of the cook rush, with its chest on top. It is placed by the middle of its foot.</summary>
public sealed class Vexo_CookRushChestUIViewData : Node
{
    private const float ChestSize = 168;

    public SpriteButton mainObject { get; }

    private readonly Ui ui;
    private readonly LadderStep step;
    private readonly int stage;
    private readonly Sprite cake;
    private readonly Node top;
    private readonly Sprite rays;
    private Node? mark;
    private Motion? hopping;
    private bool isOpened;

    /// <param name="stage">The number of the step, from 0.</param>
    /// <param name="pictureNumber">The number of the cake's picture, from 1 for the lowest to 5.</param>
    public Vexo_CookRushChestUIViewData(Ui ui, LadderStep step, int stage, int pictureNumber)
    {
        this.ui = ui;
        this.step = step;
        this.stage = stage;
        Clock = ui.Stage.Clocks.Real;
        cake = Add(new Sprite(ui.Art[$"season/CakeStage{pictureNumber}"]) { Pivot = new(0.5f, 1) });
        // The cake's foot is at 0 and its upper edge at -Height, so the chest stands 52 below that
        // edge. A cake 200 high puts it at -148.
        top = Add(new Node { Y = 52 - cake.Height });
        rays = top.Add(ui.Rays(520, opacity: 1));
        rays.Y = -ChestSize / 2;
        mainObject = top.Add(new SpriteButton(Face) { Name = $"Chest {stage + 1}", Size = new(ChestSize), Pivot = new(0.5f, 1) });
        mainObject.Pressed += OnButtonClick_ChestInfo;
    }

    private Picture Face => ui.Art.GetChestSpirte(step.Chest!.Value, isOpened);

    public void SetChestState(int claimedStages)
    {
        var isCurrent = stage == claimedStages;
        // With 2 steps claimed, stages 0 and 1 are open, stage 2 is current and the later ones are
        // closed. Face reads this field, so it is set before the picture is assigned.
        isOpened = stage < claimedStages;
        hopping?.Stop();

        mainObject.Face = Face;
        // Leap ends with the chest hidden and away from its cake, and a stopped hop can leave it
        // in the air.
        mainObject.Place = default;
        mainObject.IsVisible = true;
        mainObject.Size = new(isCurrent ? ChestSize * 1.2f : ChestSize);
        rays.IsVisible = isCurrent;

        mark?.Remove();
        mark = Add(isOpened ? ui.Picture("ui/Checkmark", 104) : ui.StepDisc(stage + 1, isCurrent, 100));
        mark.Y = -80;

        if (isCurrent) SetChestAnimation();
    }

    /// <summary>The cake springs up, and the chest drops on it.</summary>
    public void SpringUp(double wait)
    {
        // Read before the chest is lifted. A second call during the fall would take a height in
        // the air for the resting place.
        var finalY = top.Y;
        cake.Stretch = new(1, 0.1f);
        top.Y = finalY - 220;
        top.Opacity = 0;
        cake.Begin().Wait(wait).Then(() => ui.Stage.Sound("CakeGrow")).ScaleTo(1, 1, 0.32, AutoEase.BackOut);
        // The fall begins 0.2 seconds after the wait and takes 0.2. If either changes, this sum
        // must follow, or the thud misses the landing.
        var landing = wait + 0.4;
        Clock.After(landing - RewardShow.ChestThud, () => ui.Stage.Sound("ChestApperClip"), Life);
        top.Begin().Wait(wait + 0.2).MoveTo(0, finalY, 0.2, AutoEase.QuadIn).FadeIn(0.1).Then(Squash);
    }

    /// <summary>The chest squashes its cake and leaps to the middle of the screen.</summary>
    public void Leap(double seconds)
    {
        hopping?.Stop();
        Squash();
        var middle = top.ToLocal(ItemMover.CoinSpawnPosBase);
        // The pause for the squash is taken out of the jump, so the whole leap lasts the given
        // seconds, which must be more than 0.08.
        hopping = mainObject.Begin().Wait(0.08).JumpTo(middle.X, middle.Y, 240, seconds - 0.08).Then(() => mainObject.IsVisible = false);
    }

    /// <summary>
    /// Loops until SetChestState or Leap stops it through the field.
    /// </summary>
    private void SetChestAnimation() => hopping = mainObject.Begin().Wait(1.2).JumpTo(0, 0, 36, 0.36).Then().JumpTo(0, 0, 12, 0.2).Loop();

    private void OnButtonClick_ChestInfo()
    {
        if (!isOpened) ui.Rewards.OnShowPopUpInformation(step.Reward, mainObject);
    }

    private void Squash() => cake.Begin().ScaleTo(1.07f, 0.95f, 0.08).Then().ScaleTo(1, 1, 0.25, AutoEase.BackOut);
}
