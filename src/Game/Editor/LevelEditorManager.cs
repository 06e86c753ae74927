using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// The state of the editor without its screen: the open level, the tool in hand, and the actions for the whole level.
/// </summary>
public sealed class LevelEditorManager
{
    public GameApp App { get; }

    public Bench Bench { get; }

    public KindNames Names { get; }

    public LevelAudit Audit { get; }

    public LevelPictures Pictures { get; }

    public LevelFiles Files { get; }

    public MyEditorInputController Tools { get; } = new();

    public LevelAddress Address { get; private set; }

    public EditorLevel Edited { get; private set; }

    public CandyLevelData Level => Edited.CurrentLevel;

    /// <summary>The robot for test plays and for series of plays.</summary>
    public AIAgentKind Agent { get; set; } = AIAgentKind.Professional;

    /// <summary>Opens a folder in the desktop's file manager.</summary>
    public Action<string>? OpenFolder { get; set; }

    public TrialRoad Road => field ??= new(this);

    public ClipLibrary Clips => field ??= ClipLibrary.Load(App.Assets, App.Game.Log);

    /// <summary>
    /// The faults and warnings for the level in its present state. Those that robots find are added after they have played it.
    /// </summary>
    public IReadOnlyList<Finding> Findings => Known.Findings;

    /// <summary>Whether robots are still finding out if the level can be won.</summary>
    public bool IsBeingTried => Known.IsBeingTried;

    /// <summary>Raised after an undo that keeps the board's width, with the squares that it changed.</summary>
    public event Action<IReadOnlyList<Square>>? Undone;

    /// <summary>The minimum time in seconds between two undos, so that holding the key doesn't undo everything at once.</summary>
    private const double UndoPause = 0.3;

    /// <summary>The interval in seconds at which unsaved work is stored, in case the editor is killed.</summary>
    private const double AutosaveInterval = 5;

    /// <summary>The time in seconds without an edit after which robots try the level.</summary>
    private const double TrialDelay = 0.7;

    /// <summary>The delay in seconds before a question can be answered, so that a double click doesn't answer it.</summary>
    private const double AnswerDelay = 0.35;

    /// <summary>The content of the level's file when it was last read or written here.</summary>
    private string? textOnDisk;
    private double nextUndoTime;
    private LevelDraft? lastKeptDraft;

    /// <summary>The findings and counts for the level in its present state. The first use after an edit creates new ones.</summary>
    private Knowledge Known
    {
        get
        {
            if (field?.Level == Level) return field;
            field?.Life.End();
            field = new(Level, Check(Level, Address.Number), new(App.Life));
            field.IsBeingTried = !field.Findings.Exists(found => found.IsUnplayable);
            if (field.IsBeingTried) LetRobotsTry(field);
            return field;
        }
    }

    /// <param name="address">If there is no such level yet, a new one is created.</param>
    /// <exception cref="BrokenLevelException">The file exists, but can't be read.</exception>
    public LevelEditorManager(GameApp app, LevelFiles files, LevelAddress address)
    {
        App = app;
        Files = files;
        Address = address;
        if (address is { File: null, Number: < 1 or > LevelAddress.MaxNumber })
            throw new BrokenLevelException($"level {address.Number}", [$"levels have the numbers 1 to {LevelAddress.MaxNumber}."]);

        var draft = files.Open(address);
        app.Ui.Stage.IsWide = true;
        app.Scene.NoteChange(MyScenes.Editor);
        Bench = new(app.Ui, app.Life);
        Names = new(app.Ui.Texts);
        Pictures = new(app.Ui.Stage);
        Audit = new(Names);
        Edited = new(draft ?? new(CandyEditorLevelController.NewLevel(9, 9)), isSaved: draft is not null);
        textOnDisk = files.TextOf(address);

        var isRestored = RestoreUnsaved();
        if (!isRestored && draft is null) Warn(Names.Text("IsNew", ("file", address.LevelFileName)));
        KeepUnsaved();
    }

    /// <summary>The level's name, as shown to the designer.</summary>
    public Words Title => Address.File is null ? App.Ui.Texts["Level/Number", Address.Number] : Address.LevelFileName;

    /// <summary>The number of items that the level provides for a goal, with or without those that spawners make.</summary>
    public int CheckTotalTargetTypesAvailableInBoard(Match3TargetItemEnum goal, bool canCheckSpawn = true)
    {
        if (Known.Supplies.TryGetValue((goal, canCheckSpawn), out var knownSupply)) return knownSupply;
        var supply = EditorTargetCounterSystem.GetTotalTargetCount(goal, Level, canCheckSpawn);
        Known.Supplies[(goal, canCheckSpawn)] = supply;
        return supply;
    }

    /// <summary>Checks a level without playing it. Faults come before warnings.</summary>
    /// <param name="number">The level's number; 0 if it has a file of its own.</param>
    public List<Finding> Check(CandyLevelData level, int number) =>
    [
        .. Audit.Check(level),
        .. LevelMistakes.Find(level, number, App.Ui.Stage.Gallery)
            .Select(slip => new Finding(CheckKind.Rules, Names.UsePaletteNames(slip), IsWarning: true)),
    ];

    /// <summary>Changes the level. If that is refused, shows the reason and returns false.</summary>
    /// <param name="at">The square to name in the message.</param>
    public bool Edit(Action<CandyBoard> change, Square? at = null)
    {
        var refusal = Edited.Edit(change, Bench.Gesture);
        if (refusal is null) return true;
        var sentence = Names.Text($"Refused/{refusal}");
        Bench.ShowToast(at is { } square ? Words.Join(KindNames.Of(square), ": ", sentence) : sentence, ToastMessageType.Error);
        return false;
    }

    /// <summary>Undoes the last step, unless another undo has just been made.</summary>
    public void OnFetchAndApplyLastUndoState()
    {
        var now = App.Game.Clocks.Real.Now;
        if (now < nextUndoTime) return;
        nextUndoTime = now + UndoPause;
        ApplyLastUndoState();
    }

    private void ApplyLastUndoState()
    {
        var before = Level;
        var isUndone = Edited.UndoApply();
        if (!isUndone)
        {
            Warn(Names.Text("NoUndo"));
            return;
        }
        App.Game.Log.Debug("Undo Done......... !");
        if (before.boardWidth != Level.boardWidth) return;
        var changed = Level.squaresItem.Zip(before.squaresItem).Where(pair => !pair.First.IsSameAs(pair.Second));
        Undone?.Invoke([.. changed.Select(pair => pair.First.Pos)]);
    }

    /// <summary>Saves the level, even with faults, so that unfinished work can be saved. Belt portals with one end are left out.</summary>
    /// <param name="saved">Called only if the level has been saved.</param>
    public void SaveLevel(Action? saved = null)
    {
        // If the file has been deleted, there is nothing to overwrite.
        if (Files.TextOf(Address) is { } text && text != textOnDisk) AskBeforeOverwriting(() => Write(saved));
        else Write(saved);
    }

    /// <summary>Whether someone else has changed the file since it was last read or written here.</summary>
    public bool IsChangedOnDisk => Files.TextOf(Address) != textOnDisk;

    private void Write(Action? saved)
    {
        if (!Level.BaseSquares.Any()) App.Game.Log.Warn("Error data width. Error data height. The level has no square.");
        var isWritten = Try(Files.GetLevelSaveFullPath(Address), () => Files.SaveLevel(Address, FinalDraft()));
        if (!isWritten) return;
        textOnDisk = Files.TextOf(Address);
        Edited.MarkSaved(Files.IdOf(Address));
        DropUnsaved();
        // Faults come before warnings.
        var hasFaults = Findings is [{ IsWarning: false }, ..];
        if (hasFaults) Warn(Names.Text("SavedWithFaults", ("level", Title)));
        else Bench.ShowToast(Names.Text("Saved", ("level", Title)));
        saved?.Invoke();
    }

    private void AskBeforeOverwriting(Action write)
    {
        if (App.Ui.Panels is [.., { Name: "Changed" }]) return;
        var text = Names.Text("Changed", ("level", Title));
        var dialog = new BenchDialog(Bench, "Warning", text, 640) { Name = "Changed", InputDelay = AnswerDelay };

        // The question for numbered levels mentions the library, which other files are not part of.
        var question = Names.Text(Address.File is null ? "ChangedQuestion" : "ChangedFileQuestion");
        dialog.Content.Put(Bench.Say(question), new Spacer(0, 4), Bench.Line(
            dialog.Answer(Names.Text("WriteOver"), "Save", write, "ButtonRed"), new Spacer(),
            dialog.Answer(Names.Text("Cancel"), icon: null)));
        App.Ui.Open(dialog);
    }

    /// <summary>Writes a file into the editor's folder, and shows its path.</summary>
    /// <returns>Null when it can't be written.</returns>
    public string? Keep(string name, byte[] content)
    {
        string? path = null;
        var isWritten = Try(name, () => path = Files.Keep(name, content));
        if (isWritten) Bench.ShowToast(Names.Text("Written", ("file", path!)));
        return path;
    }

    /// <summary>Stores the unsaved level without asking, and returns the path of the stored work.</summary>
    public string Rescue() => Files.KeepUnsaved(Address, FinalDraft(), textOnDisk);

    /// <summary>Opens a level. If it doesn't exist or can't be read, the current one stays open.</summary>
    public void LoadLevelNow(int number)
    {
        var entry = LibraryEntry.Read(Files, number);
        if (entry.Draft is not null) AskFirst(Load);
        else if (entry.Fault != "") Bench.ShowToast(entry.Fault, ToastMessageType.Error);
        else Warn(Names.Text("NoLevel", number));

        void Load()
        {
            // Reads the file again, because the designer may have saved this very level before leaving it.
            var draft = LibraryEntry.Read(Files, number).Draft ?? entry.Draft;
            LevelChange(new(number), new(draft));
            RestoreUnsaved();
        }
    }

    public void LoadNeighbour(int step)
    {
        if (Address.Number + step >= 1) LoadLevelNow(Address.Number + step);
    }

    /// <summary>Replaces the open level.</summary>
    public void LevelChange(LevelAddress address, EditorLevel level)
    {
        Address = address;
        Edited = level;
        textOnDisk = Files.TextOf(address);
        Tools.Chosen = null;
        Tools.ChosenStep = -1;
        Tools.OffAllModes();
    }

    /// <summary>Switches to another profile. Unsaved work stays open, and will be saved to the new profile.</summary>
    public void SelectProfile(string name)
    {
        Files.Profiles.OnSelectProfile(name);
        Try(name, Files.CreateFolder);
        if (!Edited.IsSaved || Address.File is not null) return;
        var draft = LibraryEntry.Read(Files, Address.Number).Draft;
        LevelChange(Address, draft is null ? new(Edited.Draft, isSaved: false) : new(draft));
    }

    /// <summary>Runs an action that would lose unsaved work, after asking the designer whether to save or discard it.</summary>
    public void AskFirst(Action action)
    {
        if (Edited.IsSaved)
        {
            Continue();
            return;
        }
        if (App.Ui.Panels is [.., { Name: "Unsaved" }]) return;

        var text = Names.Text("Unsaved", ("level", Title));
        var dialog = new BenchDialog(Bench, "Warning", text, 640) { Name = "Unsaved", InputDelay = AnswerDelay };
        dialog.Content.Put(Bench.Say(Names.Text("UnsavedQuestion")), new Spacer(0, 4), Bench.Line(
            dialog.Answer(Names.Text("Discard"), "Delete", Continue, "ButtonRed"), new Spacer(),
            dialog.Answer(Names.Text("Cancel"), icon: null),
            dialog.Answer(Names.Text("Save"), "Save", () => SaveLevel(action), "ButtonGreen")));
        App.Ui.Open(dialog);

        void Continue()
        {
            DropUnsaved();
            action();
        }
    }

    /// <summary>
    /// Whether the game can read the level. If not, the reason is shown. Goals that can't be met don't matter here.
    /// </summary>
    public bool CanBePlayed()
    {
        if (Findings.FirstOrDefault(found => found.IsUnplayable) is not { } fault) return true;
        Bench.ShowToast(Names.Text("Unplayable", ("fault", fault.Text)), ToastMessageType.Error);
        return false;
    }

    /// <summary>Opens the folder that the level is saved to.</summary>
    public void PingProfileAssetSavePath() => PingPath(Files.GetLevelSaveFullPath(Address));

    /// <summary>Opens a file's folder, and copies the folder's path.</summary>
    public void PingPath(string file)
    {
        var folder = Path.GetDirectoryName(file) is { Length: > 0 } holder ? holder : ".";
        App.Ui.CopyToClipboard(folder);
        Bench.ShowToast(Names.Text("Folder", ("folder", folder)));
        OpenFolder?.Invoke(folder);
    }

    public void Warn(Words sentence) => Bench.ShowToast(sentence, ToastMessageType.Warning);

    /// <summary>The level as it is saved: without belt portals that have only one end.</summary>
    private LevelDraft FinalDraft()
    {
        var final = Level.Copy();
        final.transporterObstaclePortals = final.GetAllFinalPortals();
        return Edited.Draft with { Level = final };
    }

    /// <summary>Stores unsaved work, now and at regular intervals.</summary>
    private void KeepUnsaved()
    {
        if (Edited.Draft != lastKeptDraft)
        {
            lastKeptDraft = Edited.Draft;
            if (Edited is { IsSaved: false, CanUndo: true }) Try(Address.LevelFileName, () => Rescue());
            else DropUnsaved();
        }
        App.Game.Clocks.Real.After(AutosaveInterval, KeepUnsaved, App.Life);
    }

    private void DropUnsaved() => Try(Address.LevelFileName, () => Files.DropUnsaved(Address));

    /// <summary>Restores unsaved work from an editor that was killed, as one step that can be undone.</summary>
    private bool RestoreUnsaved()
    {
        if (Files.ReadUnsaved(Address) is not { } unsaved) return false;
        // The stored work contains neither the difficulty nor the listing.
        Edited.UpdateCurrentLevel(unsaved with { Difficulty = Edited.Draft.Difficulty, Listing = Edited.Draft.Listing });
        var hasChanges = Edited.CanUndo;
        if (!hasChanges) return false;
        textOnDisk = Files.ReadOriginalOfUnsaved(Address) ?? textOnDisk;
        Warn(Names.Text("TakenUp"));
        return true;
    }

    private void LetRobotsTry(Knowledge known)
    {
        App.Game.Clocks.Real.After(TrialDelay, () => LevelTrial.Start(this, [known.Level], known.Life, AddFindings), known.Life);

        void AddFindings(CandyLevelData _, IReadOnlyList<ProofFinding> newFindings)
        {
            known.Findings = Audit.Join(known.Findings, newFindings);
            known.IsBeingTried = false;
        }
    }

    /// <summary>Runs an action that writes a file. If it fails, shows the reason and returns false.</summary>
    private bool Try(string file, Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (IOException fault)
        {
            var sentence = Names.Text("CantWrite", ("file", file), ("why", fault.Message));
            Bench.ShowToast(sentence, ToastMessageType.Error);
            return false;
        }
    }

    /// <summary>Cached findings and counts for one state of the level.</summary>
    private sealed class Knowledge(CandyLevelData level, List<Finding> findings, Life life)
    {
        public CandyLevelData Level => level;

        public List<Finding> Findings { get; set; } = findings;

        public bool IsBeingTried { get; set; }

        public Dictionary<(Match3TargetItemEnum, bool), int> Supplies { get; } = [];

        /// <summary>The lifetime of the robots' trial of this state, which ends with the next edit.</summary>
        public Life Life => life;
    }
}
