/*
 * Covers the stage and leads through a queue of hints, each a spotlight with a hole and a card. A
 * press, or the end of the opening delay, takes the next hint from the queue. Once the queue is
 * empty, the whole node fades out and is removed.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Three hints about the lake, shown after every matchmaking. A press leads to the next one.</summary>
public sealed class UITutorial_FrozenQuest : Node
{
    private readonly Ui ui;
    private readonly Queue<FrozenQuestTutorialDataMap> frozenQuestTutorialDataMaps;
    private Spotlight? shown;

    public UITutorial_FrozenQuest(Ui ui, int target, double delay)
    {
        this.ui = ui;
        this.CoverStage(ui);
        Order = 8;
        Clock = ui.Stage.Clocks.Real;
        frozenQuestTutorialDataMaps = new([
            new(ui.Texts["FrozenQuest/Lesson1"], new Hole(14, 1340, 356, 300, 60), messagePosition: 1060),
            new(ui.Texts["FrozenQuest/Lesson2"], new Hole(40, 1760, 1000, 116, 58), messagePosition: 1480),
            new(ui.Texts["FrozenQuest/Lesson3", target], new Hole(290, 186, 500, 520, 80), messagePosition: 1010),
        ]);
        Add(new TapAnywhere(ui, PlayNextStep));
        Begin().Wait(delay).Then(() =>
        {
            // A press during the delay has already shown the first hint, and without this check
            // the timer would move on to the second.
            if (shown is null) PlayNextStep();
        });
    }

    public void PlayNextStep()
    {
        // Remove is bound to the old spotlight at this point, so it still removes that one after
        // the field below gets a new value.
        shown?.FadeOut(0.3).Then(shown.Remove);
        if (frozenQuestTutorialDataMaps.TryDequeue(out var step))
            shown = Add(new Spotlight(ui, step.messageToShow, step.gameObjectsToHighlight, step.messagePosition));
        else OnTutorialOver();
    }

    private void OnTutorialOver() => FadeOut(0.15).Then(Remove);

    /// <param name="messagePosition">The vertical position of the card.</param>
    private sealed record FrozenQuestTutorialDataMap(Words messageToShow, Hole gameObjectsToHighlight, float messagePosition);
}
