using Dornapel.Game.App;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The player's streak, and the boosters that it brings into this level.</summary>
internal sealed class BoosterRushStrip : Tile
{
    private readonly ProgressBar FillProgress;
    private readonly Node basket;
    private readonly Sprite rewardImage;
    private readonly int step;

    public BoosterRushStrip(Ui ui, int step, Action? clickOnMoreInfoForHat)
        : base(ui.Art["ui/CardIce"], new Row(Gap.Small) { Padding = new(Gap.Medium, Gap.Tiny, Gap.Large, Gap.Small) })
    {
        this.step = step;
        Name = "Streak";
        FillsWidth = true;
        var sweets = MyMatch3BoosterManager.SweetsOfStreak(step);
        basket = new Vexo_BoosterRushPABasketManager(ui.Art, sweets, 150);
        var previousStep = step - 1;
        FillProgress = new(ui.Stage, 400) { Text = $"{step}/{BoosterStreak.Steps}", Value = (float)previousStep / BoosterStreak.Steps };
        rewardImage = ui.Picture($"drops/{sweets[^1]}", 110);
        rewardImage.Add(ui.Heading("x1", TypeSize.Small)).Anchor = new(0.9f);
        var titleText = ui.Text(ui.Texts["Level/Rush"].In(Theme.Blue.Rim), TypeSize.Small);
        Inside.Put(basket, new Spacer(), new Column(Gap.Tiny, titleText, FillProgress), new Spacer(), rewardImage);
        Pressed += clickOnMoreInfoForHat;
    }

    /// <summary>Returns the first streak that brings boosters, or a step of 0 if none does.</summary>
    public static (int Step, Action? Explain) FindStreak(GameApp app) => app.Sockets.BoosterStreaks.All
        .Select(streak => (Step: Math.Min(app.Try("A streak", streak.Step), BoosterStreak.Steps), streak.Explain))
        .FirstOrDefault(streak => streak.Step > 0);

    /// <summary>Fills the bar from the previous step to the current one, and makes the basket and its newest sweet jump.</summary>
    public void ShowStep() => Begin()
        .Wait(0.45).Then(() => FillProgress.FillTo((float)step / BoosterStreak.Steps, 0.4))
        .Wait(0.4).Then(() =>
        {
            basket.DoClickAnimation();
            rewardImage.DoClickAnimation();
        });
}
