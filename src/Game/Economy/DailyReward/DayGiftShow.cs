using System.Numerics;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>Today's gift jumps from its card to the middle, its lid spins off, and the reward rises.</summary>
public sealed class DayGiftShow : GiftShow
{
    private const float BoxSize = 560;
    private static readonly Vector2 Landing = new(540, 1150);

    private readonly Sprite box;
    private readonly Sprite lid;
    private Motion? jump;

    /// <param name="from">The gift's position on its card.</param>
    public DayGiftShow(Ui ui, Granted granted, Vector2 from) : base(ui, granted, ui.Texts["Claim"])
    {
        foreach (var gift in Gifts) gift.Unit = GameUtilities.rewardTimePostFix;
        box = Scenery.Add(new Sprite(ui.Art["shop/DayGiftOpen"]) { Size = new(BoxSize), Place = from, Scale = 0.38f });
        lid = box.Add(ui.Picture("shop/DayGiftLid", BoxSize).At(0.5f, 0.5f));
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Sound("UiDailyRewardGiftCollect");
        jump = box.Begin().JumpTo(Landing.X, Landing.Y, height: 260, seconds: 0.6).Grow(1, 0.6).Then().ScaleTo(1.2f, 0.78f, 0.16);
        yield return Wait.Seconds(jump.Length);
    }

    protected override void FinishEntrance() => OpenUp();

    protected override void Continue()
    {
        // The gift is already open, and a stray press must not collect the rewards.
    }

    protected override void ShowOpened()
    {
        jump?.Stop();
        box.Place = Landing;
        box.Stretch = new(0.88f, 1.18f);
        box.Begin().ScaleTo(1, 1, 0.6, AutoEase.ElasticOut);
        lid.Begin().JumpTo(x: 620, y: -260, height: 420, seconds: 0.6).RotateTo(-300, 0.6, AutoEase.Linear).FadeOut(0.6, AutoEase.CubeIn);
        Stage.Sound("ChestOpenClip");
    }

    protected override void PlayExit()
    {
        Stage.Sound("UiDailyRewardGiftMoveClip");
        box.Shrink(0.2f, 0.3, AutoEase.BackIn);
    }
}
