using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Explains the feast with the current step's target.</summary>
public sealed class Vexo_CollectionEvent_HintPanel(Ui ui, EventGoalTarget target)
    : HelpPage(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple,
        (SpriteCollection.PictureOf(target), ui.Texts[GetTargetName(target)]),
        (SpriteCollection.PictureOf(target), ui.Texts["Feast/Help2"]),
        ("season/FeastGrandPrize", ui.Texts["Feast/Help3"]))
{
    /// <summary>Returns the key of the text that names the target.</summary>
    private static string GetTargetName(EventGoalTarget target) => target switch
    {
        EventGoalTarget.TwinKnife => "Create Rocket Booster",
        EventGoalTarget.TNT => "Create Bomb Booster",
        EventGoalTarget.YellowCandy => "Blast Yellow Cubes",
        EventGoalTarget.RedCandy => "Blast Red Cubes",
        EventGoalTarget.BlueCandy => "Blast Blue Cubes",
        EventGoalTarget.GreenCandy => "Blast Green Cubes",
        _ => "Rocket",
    };
}
