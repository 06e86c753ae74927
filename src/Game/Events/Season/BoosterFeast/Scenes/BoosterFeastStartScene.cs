/*
 * Opens the feast's start panel on its own, with a newly plugged-in feature's feast.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class BoosterFeastStartScene : LadderScene
{
    protected override void Build() => Ui.Open(new FeastStartPanel(Ui, Plug(EventKeys.BoosterFeast, new BoosterFeastFeature()).Feast!));
}
