/*
 * Shows and edits the level's entry in the list of levels, and gives a verdict on its goals. The
 * fields read the entry from the current draft. Each edit makes a new entry and hands it to
 * UpdateSave, which stores it in the draft.
 */
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The level's entry in the list of levels, and whether its goals can be met.</summary>
public sealed class EditorServerLoadPanel : EditorPanel
{
    private Listing Listing => Manager.Edited.Draft.Listing;

    public EditorServerLoadPanel(LevelEditorManager editor) : base(editor)
    {
        // The copy made by "with" keeps the other parts of the entry.
        var levelOwner = Field("Owner", () => Listing.Owner, owner => Listing with { Owner = owner });
        var levelGroup = Field("Group", () => Listing.Group, group => Listing with { Group = group });
        var levelType = Bench.Menu(Text("Type"), Enum.GetValues<CandyLevelTypeEnum>, type => Names.Of(type),
            () => Listing.Type, type => UpdateSave(Listing with { Type = type }));
        // Passed as a function, because Verdict calls it again at each refresh.
        var errorMessage = Verdict(JudgeGoals);
        Put(
            Bench.Heading("Library", Text("InTheList"), Bench.Cross(Text("ClearListing"), ClearInputs)),
            Bench.Say(LevelNameText, Bench.Small, BenchInk.Quiet),
            Bench.Line(levelOwner, levelGroup),
            Bench.Line(Bench.Caption(Text("Type")), levelType),
            errorMessage);
    }

    private (bool IsGood, Words Words) JudgeGoals()
    {
        // This runs at every refresh, so a level without findings isn't checked again.
        if (Manager.Findings.Count == 0) return (true, Text("Checked"));
        // Findings only decide whether this check runs. The verdict comes from its result, so a
        // level with findings can still count as checked.
        var check = EditorTargetValidationService.ValidateTargets(Level);
        return check.Result ? (true, Text("Checked")) : (false, Text("Errors", ("errors", check.Message.Trim())));
    }

    /// <summary>
    /// An Id of 0 or below means that the level isn't in the list.
    /// </summary>
    private Words LevelNameText() => Listing.Id > 0
        ? Text("PanelId", ("id", Listing.Id), ("number", Manager.Address.Number), ("group", Listing.Group))
        : Text("NotListed");

    /// <summary>
    /// Keeps the Id, because without it the level would show as not listed. The owner, group and
    /// type return to their defaults.
    /// </summary>
    private void ClearInputs() => UpdateSave(new() { Id = Listing.Id });

    private Column Field(string key, Func<string> get, Func<string, Listing> change) =>
        Bench.Captioned(Text(key), Bench.Text(Text(key), get, text => UpdateSave(change(text)), width: 186));

    /// <summary>Changes the level's entry. The list itself changes when the level is saved.</summary>
    private void UpdateSave(Listing listing) =>
        Manager.Edited.UpdateCurrentLevel(Manager.Edited.Draft with { Listing = listing }, stroke: Bench.Gesture);
}
