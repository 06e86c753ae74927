using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>The pieces that the screens of the ladders and of the booster rush share.</summary>
public static class LadderPieces
{
    extension(Ui ui)
    {
        /// <summary>A step's number on a disc, which is green once the step is reached.</summary>
        public Sprite StepDisc(int number, bool isGreen, float size)
        {
            var disc = ui.Picture(isGreen ? "season/FeastStepDone" : "season/FeastStep", size);
            disc.Add(ui.Heading($"{number}", size * 0.42f, isGreen ? Theme.Green : Theme.Blue)).Anchor = new(0.5f, 0.47f);
            return disc;
        }
    }

    /// <summary>
    /// Gives testers a button for each of these amounts of points, a field for any other amount, and a button that empties the ladder.
    /// Points that a button adds arrive on the home screen at once, as after a level.
    /// </summary>
    public static void AddTesterActions(this Vexo_MyEventsInitializer shown, LadderEvent ladder, params IEnumerable<int> amounts)
    {
        var app = ladder.Events.App;
        foreach (var amount in amounts)
        {
            app.Sockets.TesterActions.Add(new(shown.Face.Name, $"Add {amount}", () =>
            {
                ladder.AddIntoCollection(amount);
                app.Home.Steps?.OnPlayLevelSceneStartAnimationSystem();
            }));
        }

        app.Sockets.TesterFields.Add(new(shown.Face.Name, shown.Face.Token ?? "editor/IconGoals", "Add", amount =>
        {
            if (amount <= 0 || !shown.IsEventAvailable) return null;
            ladder.AddIntoCollection(amount);
            return $"{shown.Face.Name} has {amount} more";
        }));

        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Clear", () =>
        {
            ladder.ClearProgress();
            app.Ui.Toast("Cleared Data");
        }));
    }
}
