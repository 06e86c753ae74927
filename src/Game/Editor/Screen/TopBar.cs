/*
 * Lays out the bar's buttons and wires each to the editor, a dialog or a test play. State that
 * changes, such as the level number, the unsaved dot and the list of profiles, is passed as
 * functions that read the editor instead of copies. Number and KeysWanted are the bar's links to
 * the outside: the keys button only raises the event, and does nothing unless someone has
 * subscribed. NewProfile builds the form for making a profile, which the profile menu gets as a
 * callback.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>What is done with a level as a whole.</summary>
public sealed class TopBar : Row
{
    private const string Face = "ButtonBar";

    public BenchField Number { get; }

    public event Action? KeysWanted;

    private readonly LevelEditorManager editor;
    /// <summary>
    /// Holds what is typed in the form of NewProfile. The field's getter and setter and Create
    /// share it.
    /// </summary>
    private string newProfile = "";

    private Bench Bench => editor.Bench;

    private KindNames Names => editor.Names;

    /// <summary>
    /// The editor field must be set first, because Bench and Names read it and the rest of the
    /// constructor uses both.
    /// </summary>
    public TopBar(LevelEditorManager editor) : base(Gap.Tiny)
    {
        (this.editor, var ui) = (editor, editor.App.Ui);
        (Ground, Height, Padding, Pivot, IsStill) = (Bench.Art("TopBar"), 76, new(10, 0, 10, 6), default, true);
        Number = Bench.Number(Names.Text("LevelNumber"), () => editor.Address.Number, editor.LoadLevelNow, 1, LevelAddress.Highest, 92,
            waits: true);
        var save = Button("Save", "Save", () => editor.SaveLevel());
        var dot = new Row(0)
        {
            Size = new(16),
            Corner = 8,
            Fill = Colour.Of("#ff77b0"),
            Floats = true,
            Anchor = new(1, 0),
            Place = new(-4, 4)
        };
        // The dot goes inside the save button, not into the bar, so its anchor and offset are
        // relative to the button.
        save.Inside.Add(Bench.When(() => !editor.Edited.IsSaved, dot));
        var profiles = editor.Files.Profiles;
        var profile = Bench.Menu(Names.Text("Profile"), () => profiles.Names, name => new(name, "editor/IconProfile"),
            () => profiles.Current, editor.SelectProfile, NewProfile);
        (profile.FillsWidth, profile.Width) = (false, 180);
        // The order of the arguments is the order on the bar. With nothing to undo, the Undo
        // button is only dimmed to half opacity; a press still calls editor.Undo.
        Put(
            new Sprite(Bench.Art("Emblem")) { Size = new(58) }, new Spacer(2, 0),
            Button("Levels", "Library", () => ui.Open(new LibraryDialog(editor))), new Spacer(2, 0),
            Bench.Tool("Previous", Names.Text("PreviousLevel"), () => editor.LoadNeighbour(-1), face: Face),
            Bench.Say(Names.Text("Level"), Bench.Small), Number,
            Bench.Tool("Next", Names.Text("NextLevel"), () => editor.LoadNeighbour(1), face: Face), new Spacer(2, 0),
            Button("New", "New", () => ui.Open(new NewLevelDialog(editor))), save,
            Bench.Follow(Button("Undo", "Undo", editor.Undo), undo => undo.Inside.Opacity = editor.Edited.CanUndo ? 1 : 0.5f), new Spacer(),
            Button("Shape", "Shape", () => ui.Open(new LibraryDialog(editor))),
            Button("Shuffle", "Shuffle",
                () => editor.Edit(board => board.RandomlySwapDataBySquareType(editor.App.Game.DiceFor("Shuffles")))),
            new Spacer(), profile, Bench.Tool("Keys", Names.Text("Keys"), () => KeysWanted?.Invoke(), face: Face), new Spacer(),
            Bench.Tool("Check", Names.Text("CheckAll"), () => ui.Open(new LibraryDialog(editor, checksAll: true)), face: Face),
            Bench.Button(Names.Text("Robots"), "Robot", () => ui.Open(new RobotsDialog(editor)), "ButtonBlue"),
            Bench.Button(Names.Text("TestPlay"), "Play", () => TestPlay.Begin(editor), "ButtonGreen"));
    }

    private BenchButton Button(string key, string icon, Action press) => Bench.Button(Names.Text(key), icon, press, Face);

    private Node NewProfile(Action close)
    {
        // Cleared for each new form, so a name left over from an earlier one doesn't come back.
        newProfile = "";
        var name = Bench.Text(Names.Text("NewProfile"), () => newProfile, text => newProfile = text, 216);
        // Confirming the field and pressing the button both run Create, so the checks there hold
        // for either way.
        name.Confirmed += Create;
        return Bench.Stack(Bench.Say(Names.Text("NewProfile"), Bench.Small, Ink.Caramel),
            Bench.Line(name, Bench.Button(Names.Text("Create"), null, Create, "ButtonGreen")));

        void Create()
        {
            // Spaces at the ends don't count: " Spring " creates and selects "Spring".
            var wish = newProfile.Trim();
            if (!editor.Files.Profiles.TryToCreateProfile(wish))
            {
                // The refusal gives no reason, so the name is tested afterwards: a valid name is
                // reported as taken, any other as not allowed. Returning before close leaves the
                // form open with the typed text.
                Bench.ShowToast(LevelEditorProfilesManager.IsName(wish)
                    ? Names.Text("ProfileTaken")
                    : Names.Text("ProfileName"), ToastMessageType.Error);
                return;
            }
            close();
            editor.SelectProfile(wish);
            Bench.ShowToast(Names.Text("ProfileMade"));
        }
    }
}
