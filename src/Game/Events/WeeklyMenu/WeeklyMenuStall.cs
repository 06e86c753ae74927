using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The stall above the weekly menu's panel, which serves the day's dish from under a cloche.</summary>
internal sealed class WeeklyMenuStall : Sprite
{
    private const float DishSize = 420;
    private const float DishX = 610;
    private const float CounterY = 635;

    private readonly Ui ui;
    private readonly Sprite dish;

    /// <summary>The cloche that lifts off. Until then, it covers the cloche painted in "quests/ClocheOnPlate".</summary>
    private readonly Sprite cloche;

    private Motion? clocheMotion;

    public WeeklyMenuStall(Ui ui) : base(ui.Art["quests/TopWeeklyMenu"])
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        dish = Add(ui.Picture("quests/ClocheOnPlate", DishSize));
        dish.Pivot = new(0.5f, 1);
        dish.Place = new(DishX, CounterY);

        cloche = Add(ui.Picture("quests/Cloche", DishSize));
        cloche.Place = new(DishX, CounterY - DishSize / 2);
    }

    /// <summary>Lifts the cloche and shows the dish. The cloche then floats at the top right.</summary>
    public void Serve(string picture, double delay)
    {
        clocheMotion?.Stop();
        dish.Picture = ui.Art["quests/ClocheOnPlate"];
        dish.Scale = 1;
        cloche.Place = new(DishX, CounterY - DishSize / 2);
        cloche.Scale = 1;
        cloche.Turn = 0;
        var motion = cloche.Begin().Wait(delay);
        for (var i = 0; i < 2; i++) motion.Then().RotateTo(-4, 0.05).Then().RotateTo(4, 0.08).Then().RotateTo(0, 0.05).Wait(0.06);
        clocheMotion = motion.Then(SpringOut).MoveTo(790, 300, 0.4, AutoEase.BackOut).Shrink(0.47f, 0.4).RotateTo(26, 0.4).Then(Float);

        void SpringOut()
        {
            ui.Stage.Sound("BellReach");
            dish.Picture = ui.Art[picture];
            dish.Scale = 0.5f;
            dish.Begin().ScaleTo(0.9f, 1.15f, 0.16, AutoEase.QuadOut).Then().ScaleTo(1, 1, 0.5, AutoEase.ElasticOut);
        }

        void Float() =>
            clocheMotion = cloche.MoveTo(790, 288, 1.2, AutoEase.SineInOut).Then().MoveTo(790, 300, 1.2, AutoEase.SineInOut).Loop();
    }
}
