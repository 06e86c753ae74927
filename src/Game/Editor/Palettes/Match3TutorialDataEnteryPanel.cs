/*
 * Edits the list of lesson steps that the level holds. The constructor builds a card for each step
 * from its name, its details and whether it is chosen; pressing a card calls Select, and the
 * chosen card gains buttons that move or remove its step. Steps are known by their index alone, so
 * adding, moving and removing each first change the level and then call Select with the index that
 * is right afterwards.
 */
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The steps of the level's lesson, in order.</summary>
public sealed class Match3TutorialDataEnteryPanel : Palette
{
    public Match3TutorialDataEnteryPanel(LevelEditorManager editor) : base(editor, EditorSection.Lesson)
    {
        var m_AddDataButton = Bench.Tool("Add", Text("AddStep"), AddDataItem);
        Title.Put(m_AddDataButton);
        // 0 means no limit.
        var m_MaxLevelINField =
            Bench.Stepper(Text("ShowBelowLevel"), GetTutorialLastLevel, SetTutorialLastLevel, 0, LevelAddress.MaxNumber);
        // The choice is part of the row's data, so that a new choice alters the data of the old
        // card and of the new one.
        Put(
            Rows(() => Level.tutorialBaseData.Select((step, place) =>
                    (Name: NameOf(step), Details: Describe(step), IsChosen: place == Tools.ChosenStep)),
                (step, place) => EditorTutorialDataItem(place, step.Name, step.Details, step.IsChosen)),
            Bench.Rule(),
            Bench.Setting(Text("ShowBelowLevel"), m_MaxLevelINField),
            Bench.Note(Text("LessonNote")));
    }

    private int GetTutorialLastLevel() => Level.tutorialMaxLevelNumber;

    /// <summary>
    /// A step with an empty key is named as new; otherwise the key itself stands as the name.
    /// </summary>
    private Words NameOf(TutorialBaseData step) => step.bubbleTranslationKey == "" ? Text("NewStep") : step.bubbleTranslationKey;

    // The target of a swap comes first in the step, but is shown last.
    private string Describe(TutorialBaseData step)
    {
        // A step that needs 3,4 and then 3,5 is thus shown as "3,5 - 3,4".
        var squares = step.FindNeededSquares().Reverse().Select(square => $"{square.x},{square.y}");
        return $"{Names.Of(step.tutorialType)}  {string.Join(" - ", squares)}";
    }

    private void SetTutorialLastLevel(int number) => Change(level => level.tutorialMaxLevelNumber = number);

    private void AddDataItem()
    {
        Change(level => level.tutorialBaseData.Add(new()));
        // The count is read after the change, so it includes the new step: with three steps
        // before, index 3 is chosen.
        Select(Level.tutorialBaseData.Count - 1);
    }

    /// <summary>Removes a step of the lesson.</summary>
    private void DestroySelf(int place)
    {
        Change(level => level.tutorialBaseData.RemoveAt(place));
        // The later steps have moved down by one, so the old index would now mean another step or
        // lie past the end.
        Select(place: -1);
    }

    /// <param name="place">The index of the step; -1 for none.</param>
    private void Select(int place)
    {
        Tools.ChosenStep = place;
        Tools.Tab = EditorTab.Chosen;
        // Otherwise, a click on the board might erase a square instead of lighting it for the player.
        Tools.CurrentActionMode = EditorActionMod.Choose;
    }

    private Node EditorTutorialDataItem(int place, Words name, string details, bool isChosen)
    {
        var number = new Row(spacing: 0, Bench.Say($"{place + 1}", ink: isChosen ? BenchInk.Ground : BenchInk.Text))
        {
            Size = new(36),
            Corner = 18,
            Fill = isChosen ? BenchInk.Gold : Colour.Of("#654360"),
        };
        // The buttons belong to the chosen card alone, so the step they act on is the highlighted
        // one.
        var inside = Bench.Stack(
            Bench.Line(number, new Spacer(2, 0),
                new Column(spacing: 0, Bench.Say(name), Bench.Caption(details)) { Align = Align.Left, FillsWidth = true }),
            isChosen ? ButtonsOf(place) : null);
        inside.Padding = new(14, 10);
        return Bench.Pressing(new(Bench, isChosen ? "CardChosen" : "Card", inside) { FillsWidth = true }, () => Select(place));
    }

    private Row ButtonsOf(int place)
    {
        var upButton = Bench.Tool("Up", Text("Earlier"), () => Move(place, -1));
        var downButton = Bench.Tool("Down", Text("Later"), () => Move(place, 1));
        var deleteButton = Bench.Tool("Delete", Text("RemoveStep"), () => DestroySelf(place));
        return Bench.Line(new Spacer(46, 0), upButton, downButton, new Spacer(), deleteButton);
    }

    /// <summary>
    /// Moving step 2 earlier gives newPlace 1 and reverses the two steps from index 1. The first
    /// step cannot go earlier, nor the last one later, because -1 and Count are turned away.
    /// </summary>
    private void Move(int place, int distance)
    {
        var newPlace = place + distance;
        if (newPlace < 0 || newPlace >= Level.tutorialBaseData.Count) return;

        // Reversing two neighbours exchanges them.
        Change(level => level.tutorialBaseData.Reverse(Math.Min(place, newPlace), 2));
        // The choice follows the step, so that repeated presses carry the same step further.
        Select(newPlace);
    }
}
