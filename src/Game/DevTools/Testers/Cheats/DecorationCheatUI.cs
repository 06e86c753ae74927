/*
 * Lays out the cheats' page for the rooms: a card for each mode, a task limit with the preset key,
 * two reset keys and a box with the current state. The handlers read the entries only when a key
 * is pressed, check them, and call the manager, which does the storing. The outcome goes through
 * ShowResult or UpdateStatus to the panel's status line and the log. The task limit is shared by
 * both cards and the preset, and each area entry by its card and the preset.
 */
using System.Globalization;
using Dornapel.Game.Home;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>The cheats' page for the rooms.</summary>
internal sealed class DecorationCheatUI : Column
{
    private readonly TesterTools tools;
    private readonly DecorationCheatManager manager;
    private readonly Action<string, bool> tell;
    private readonly BenchField characterAreaInput, petAreaInput, taskLimitInput;

    private Bench Bench => tools.Bench;

    /// <param name="tell">Shows a message in the status line, with a sign for good or bad news.</param>
    public DecorationCheatUI(TesterTools tools, DecorationCheatManager manager, Action<string, bool> tell) : base(spacing: 6)
    {
        this.tools = tools;
        this.manager = manager;
        this.tell = tell;
        FillsWidth = true;
        // The entries must exist before the cards are built, because ModeCard subscribes to its
        // area entry and places it in a row.
        characterAreaInput = Bench.Entry("Character area", "1", 156);
        petAreaInput = Bench.Entry("Pet area", "1", 156);
        // With a limit of 0, "Complete tasks" finishes the earlier areas in full, but leaves tasks
        // numbered 1 or higher in the current area as they are.
        taskLimitInput = Bench.Entry("Task limit", "0", 98);
        var applyPresetButton = Bench.Key("Apply preset", icon: null, OnApplyPreset, face: "ButtonBlue", width: 190);
        var resetAreaButton = Bench.Key("Reset this area", "Undo", OnResetCurrentArea);
        var resetAllButton = Bench.Key("Reset all", "Delete", OnResetAll, face: "ButtonRed");
        Put(
            Bench.Keys(
                ModeCard(CharType.Character, "BakerHappy", characterAreaInput, manager.SetCharacterCurrentArea,
                    manager.CompleteAllCharacterPreviousTasks),
                ModeCard(CharType.Pet, "DogHappy", petAreaInput, manager.SetPetCurrentArea, manager.CompleteAllPetPreviousTasks)),
            Bench.Strip("editor/IconCheck", "Task limit", taskLimitInput, applyPresetButton),
            Bench.Keys(resetAreaButton, resetAllButton),
            State());
    }

    /// <summary>
    /// The mode only chooses the texts, the picture and the check of the area. What is changed
    /// depends on the two functions, so they must belong to the same mode.
    /// </summary>
    private Column ModeCard(CharType mode, string portrait, BenchField areaInput, Func<int, bool> setArea, Func<int, bool> completeUpTo)
    {
        const float gap = 4;
        var photo = new Node { Size = new(222, 112), HidesOverflow = true, Corner = 8 };
        // The picture comes from the folder of the mode's area 1, whichever area is current.
        photo.Add(Bench.Picture($"home/{new AreaId(mode, 1).Folder}/Room", 340)).Place = new(111, 70);
        photo.Add(Bench.Picture($"characters/{portrait}", 130)).Place = new(174, 74);
        var name = photo.Add(Bench.At(8, 82, Bench.Say($"{mode}", Bench.Small)));
        name.Outline = BenchInk.Ground;
        name.OutlineWidth = 3;
        var set = Bench.Key("Set area", icon: null, OnSetArea, name: $"Set {mode} area");
        Bench.Follow(set, _ => set.Look = areaInput.HasFocus ? "ButtonGreen" : "Button");
        // Confirming the entry does the same as pressing the key, which is green while the entry
        // has the focus.
        areaInput.Confirmed += OnSetArea;
        var areaRow = Bench.Line(Bench.Filling(Bench.Say(" Area", BenchPieces.FontSize)), areaInput);
        return new(gap, photo, areaRow, set, Bench.Key("Complete tasks", icon: null, OnCompleteTasks, name: $"Complete {mode} tasks"))
        {
            Ground = Bench.Art("Card"),
            Padding = 4,
            FillsWidth = true,
        };

        // A text that is no number and an area that the mode doesn't have get the same message,
        // and nothing is stored.
        void OnSetArea()
        {
            if (AreaIn(areaInput, mode) is { } number) ShowResult(isStored: setArea(number), $"Set {mode} area to {number}");
            else UpdateStatus($"Invalid {(mode == CharType.Pet ? "pet" : "character")} area ID!", isGood: false);
        }

        // Works up to the area that is stored as current, not the one typed in this card. To use a
        // typed area, the tester must set it first.
        void OnCompleteTasks()
        {
            if (CheatManager.NumberIn(taskLimitInput.Text) is { } lastTask)
                ShowResult(isStored: completeUpTo(lastTask), $"Completed {mode} tasks (limit: {lastTask})");
            else UpdateStatus("Invalid task limit!", isGood: false);
        }
    }

    private Column State()
    {
        // The state text is also the value that is watched, so the lines follow any change in it.
        // "Area: 2" becomes a quiet "Area:" and a "2". A line without ": " would have no second
        // part and fail here. Empty entries are dropped because the text ends in a line break when
        // the area has no saved data.
        var lines = Bench.Live(manager.GetCurrentStateInfo, () =>
            from line in manager.GetCurrentStateInfo().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            let parts = line.Split(": ")
            let what = new Row(Gap.None, Bench.Say($"{parts[0]}:", 16, BenchInk.Quiet)) { Width = 154, Align = Align.Left }
            select Bench.Line(what, Bench.Say(parts[1], 16)));
        lines.Spacing = 2;
        // The lines refresh themselves. This button only logs them.
        var refreshInfoButton = Bench.Key("Refresh", "Restart", manager.PrintCurrentState, width: 120);
        return new(Gap.None, Bench.Line(Bench.Filling(Bench.Say("Current State:", BenchPieces.FontSize)), refreshInfoButton), lines)
        {
            Ground = Bench.Art("Well"),
            Padding = new(14, 6, 6, 6),
            Height = 186,
            Gravity = Gravity.Top,
            FillsWidth = true,
        };
    }

    /// <summary>
    /// All three entries must be valid before the manager is called, so a bad limit can't leave a
    /// preset half applied. The one limit serves both the character and the pet.
    /// </summary>
    private void OnApplyPreset()
    {
        if (AreaIn(characterAreaInput, CharType.Character) is { } character && AreaIn(petAreaInput, CharType.Pet) is { } pet
            && CheatManager.NumberIn(taskLimitInput.Text) is { } lastTask)
            ShowResult(isStored: manager.ApplyCheatPreset(character, pet, characterLimit: lastTask, petLimit: lastTask),
                $"Applied preset: Char Area {character}, Pet Area {pet}, Task Limit {lastTask}");
        else UpdateStatus("Invalid input values!", isGood: false);
    }

    /// <summary>
    /// Resets the area that is current in the save, whatever the entries say.
    /// </summary>
    private void OnResetCurrentArea() => ShowResult(isStored: manager.ResetCurrentAreaProgress(), "Reset current area progress");

    private void OnResetAll() => ShowResult(isStored: manager.ResetAllDecorationData(), "Reset ALL decoration data");

    /// <summary>
    /// Null means either no whole number or an area that this mode doesn't have: "7" gives null if
    /// the mode has no area 7.
    /// </summary>
    private int? AreaIn(BenchField field, CharType mode) =>
        CheatManager.NumberIn(field.Text) is { } area && manager.Has(mode, area) ? area : null;

    /// <summary>
    /// On failure, the message is replaced, because it claims a change that wasn't stored.
    /// </summary>
    private void ShowResult(bool isStored, string message) => UpdateStatus(isStored ? message : "Failed to save changes!", isStored);

    /// <summary>
    /// The local time in front lets the tester tell a repeated result from the one before. The
    /// invariant culture keeps the colons in the time, whatever the device's language. The log gets
    /// the message without it.
    /// </summary>
    private void UpdateStatus(string message, bool isGood)
    {
        var game = tools.App.Game;
        tell(string.Create(CultureInfo.InvariantCulture, $"[{game.Calendar.Now.ToLocalTime():HH:mm:ss}] {message}"), isGood);
        game.Log.Info($"[DecorationCheatUI] {message}");
    }
}
