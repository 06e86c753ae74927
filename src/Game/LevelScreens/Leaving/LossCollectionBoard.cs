using Dornapel.Game.App;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Everything that leaving the level would lose: the life, the streaks, and what events have collected.</summary>
internal sealed class LossCollectionBoard : Row
{
    private readonly Ui ui;

    public LossCollectionBoard(GameApp app, bool losesLife) : base(Gap.Large)
    {
        ui = app.Ui;
        MaxPerLine = 5;
        MaxWidth = 780;
        // Leaves room for the amounts, which reach below their pictures.
        Padding = new(0, 0, 0, Gap.Small);

        var stakes = app.GetEventProgressData();
        // Events that would also lose earlier progress come first.
        foreach (var entry in stakes)
            if (entry.Standing is { } standing) BoardItem(entry.eventIcon, standing);
        if (losesLife) BoardItem("rewards/LifeBroken");
        var step = BoosterRushStrip.FindStreak(app).Step;
        if (step > 0)
            Add(new Vexo_BoosterRushPABasketManager(ui.Art, MyMatch3BoosterManager.SweetsOfStreak(step), 120));
        foreach (var entry in stakes.Where(entry => entry.Standing is null)) BoardItem(entry.eventIcon, $"+{entry.amount}");
    }

    /// <summary>Adds a picture to this row.</summary>
    private Sprite BoardItem(string picture) => Add(ui.Picture(picture, 120));

    private void BoardItem(string picture, string amount) =>
        BoardItem(picture).Add(ui.Heading(amount, TypeSize.Body, Theme.Red)).Anchor = new(0.85f);
}
