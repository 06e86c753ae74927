using Dornapel.Game.App;
using Dornapel.Game.Board;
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
/// The editor without its looks: the level that is open, the tool in hand, and what can be done with the level as a whole.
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

    /// <summary>The robot that plays, in a run and before the designer's eyes.</summary>
    public AIAgentKind Agent { get; set; } = AIAgentKind.Professional;

    /// <summary>Shows a folder on the desktop.</summary>
    public Action<string>? OpenFolder { get; set; }

    public TrialRoad Road => field ??= new(this);

    public ClipLibrary Clips => field ??= ClipLibrary.Load(App.Assets, App.Game.Log);

    /// <summary>What is wrong with the level as it stands. What robots meet there is added once they have played it.</summary>
    public IReadOnlyList<Finding> Findings => Known.Findings;

    /// <summary>Robots have yet to say whether it can be won.</summary>
    public bool IsBeingTried => Known.IsBeingTried;

    /// <summary>An undo has changed these squares.</summary>
    public event Action<IReadOnlyList<Square>>? Undone;

    /// <summary>So long after an undo the next one is not taken: a key that is held would empty the stack at once.</summary>
    private const double UndoPause = 0.3;

    /// <summary>In seconds. No more work than this is lost when the editor is killed.</summary>
    private const double KeepPause = 5;

    /// <summary>So long nothing has been edited before robots try the level.</summary>
    private const double RestTime = 0.7;

    /// <summary>The file as the level at hand was read from it, or written to it.</summary>
    private string? onDisk;
    private double lastUndoTime;
    private LevelDraft? kept;

    private Knowledge Known
    {
        get
        {
            if (field?.Level == Level) return field;
            field?.Life.End();
            var known = field = new(Level, Check(Level, Address.Number), new(App.Life));
            known.IsBeingTried = !known.Findings.Exists(found => found.IsUnplayable);
            if (known.IsBeingTried)
                App.Game.Clocks.Real.After(RestTime, () => LevelTrial.Start(this, [known.Level], known.Life, (_, met) =>
                {
                    known.Findings = Audit.Join(known.Findings, met);
                    known.IsBeingTried = false;
                }), known.Life);
            return known;
        }
    }

    /// <param name="address">Where there is no level yet, a new one begins.</param>
    /// <exception cref="BrokenLevelException">The file is there, but can't be read.</exception>
    public LevelEditorManager(GameApp app, LevelFiles files, LevelAddress address)
    {
        App = app;
        Files = files;
        Address = address;
        if (address is { File: null, Number: < 1 or > LevelAddress.Highest })
            throw new BrokenLevelException($"level {address.Number}", [$"levels have the numbers 1 to {LevelAddress.Highest}."]);
        var draft = files.Open(address);
        app.Ui.Stage.IsWide = true;
        app.Scene.Show(MyScenes.Editor);
        Bench = new(app.Ui, app.Life);
        Names = new(app.Ui.Texts);
        Pictures = new(app.Ui.Stage);
        Audit = new(Names);
        Edited = new(draft ?? new(CandyEditorLevelController.NewLevel(9, 9)), isSaved: draft is not null);
        onDisk = files.TextOf(address);
        if (!TakeUpUnsaved() && draft is null) Warn(Names.Text("IsNew", ("file", address.LevelFileName)));
        KeepUnsaved();
    }

    /// <summary>What the level is called.</summary>
    public Words Title => Address.File is null ? App.Ui.Texts["Level/Number", Address.Number] : Address.LevelFileName;

    public int CheckTotalTargetTypesAvailableInBoard(Match3TargetItemEnum goal, bool canCheckSpawn = true)
    {
        if (!Known.Supplies.TryGetValue((goal, canCheckSpawn), out var supply))
            Known.Supplies[(goal, canCheckSpawn)] = supply = EditorTargetCounterSystem.GetTotalTargetCount(goal, Level, canCheckSpawn);
        return supply;
    }

    /// <summary>What can be said of a level without playing it, faults before warnings.</summary>
    /// <param name="number">0 for a file of its own.</param>
    public List<Finding> Check(CandyLevelData level, int number) =>
    [
        .. Audit.Check(level),
        .. LevelSlips.Find(level, number, App.Ui.Stage.Gallery)
            .Select(slip => new Finding(CheckKind.Rules, Names.InWordsOfPalettes(slip), IsWarning: true)),
    ];

    /// <summary>False, and a sentence, when it is refused.</summary>
    /// <param name="at">The square that the sentence names.</param>
    public bool Edit(Action<CandyBoard> change, Square? at = null)
    {
        if (Edited.Edit(change, Bench.Gesture) is not { } refusal) return true;
        var sentence = Names.Text($"Refused/{refusal}");
        Bench.ShowToast(at is { } square ? Words.Join(KindNames.Of(square), ": ", sentence) : sentence, ToastMessageType.Error);
        return false;
    }

    public void OnFetchAndApplyLastUndoState()
    {
        var now = App.Game.Clocks.Real.Now;
        if (now < lastUndoTime) return;
        lastUndoTime = now + UndoPause;
        ApplyLastUndoState();
    }

    private void ApplyLastUndoState()
    {
        var before = Level;
        if (!Edited.UndoApply())
        {
            Warn(Names.Text("NoUndo"));
            return;
        }
        App.Game.Log.Debug("Undo Done......... !");
        if (before.boardWidth == Level.boardWidth)
            Undone?.Invoke([.. Level.squaresItem.Zip(before.squaresItem).Where(two => !two.First.IsSameAs(two.Second))
                .Select(two => two.First.Pos)]);
    }

    /// <summary>A level with faults is saved too: nobody should have to finish before a break. Half a belt portal is not.</summary>
    /// <param name="saved">Follows only then.</param>
    public void SaveLevel(Action? saved = null)
    {
        if (Files.TextOf(Address) is { } text && text != onDisk) AskBeforeWritingOver(() => Write(saved));
        else Write(saved);
    }

    /// <summary>Somebody else, or another program, has written to the file.</summary>
    public bool IsChangedOnDisk => Files.TextOf(Address) != onDisk;

    private void Write(Action? saved)
    {
        if (!Level.BaseSquares.Any()) App.Game.Log.Warn("Error data width. Error data height. The level has no square.");
        if (!Try(Files.GetLevelSaveFullPath(Address), () => Files.SaveLevel(Address, FinalDraft()))) return;
        onDisk = Files.TextOf(Address);
        Edited.MarkSaved(Files.IdOf(Address));
        DropUnsaved();
        if (Findings is [{ IsWarning: false }, ..]) Warn(Names.Text("SavedWithFaults", ("level", Title)));
        else Bench.ShowToast(Names.Text("Saved", ("level", Title)));
        saved?.Invoke();
    }

    private void AskBeforeWritingOver(Action write)
    {
        if (App.Ui.Panels is [.., { Name: "Changed" }]) return;
        var dialog = new BenchDialog(Bench, "Warning", Names.Text("Changed", ("level", Title)), 640) { Name = "Changed", DeafTime = 0.35 };
        // The library has no files of other names.
        var question = Names.Text(Address.File is null ? "ChangedQuestion" : "ChangedFileQuestion");
        dialog.Content.Put(Bench.Say(question), new Spacer(0, 4), Bench.Line(
            dialog.Answer(Names.Text("WriteOver"), "Save", write, "ButtonRed"), new Spacer(), dialog.Answer(Names.Text("Cancel"), null)));
        App.Ui.Open(dialog);
    }

    /// <summary>Writes a file into the editor's folder, and says where it is.</summary>
    /// <returns>Null when it can't be written.</returns>
    public string? Keep(string name, byte[] content)
    {
        string? path = null;
        if (Try(name, () => path = Files.Keep(name, content))) Bench.ShowToast(Names.Text("Written", ("file", path!)));
        return path;
    }

    /// <summary>Puts the level aside as it stands, when there is no time to ask; says where.</summary>
    public string Rescue() => Files.KeepUnsaved(Address, FinalDraft(), onDisk);

    /// <summary>Where it does not exist or can't be read, the level at hand stays.</summary>
    public void LoadLevelNow(int number)
    {
        var entry = LibraryEntry.Read(Files, number);
        if (entry.Draft is not null) AskFirst(Load);
        else if (entry.Fault != "") Bench.ShowToast(entry.Fault, ToastMessageType.Error);
        else Warn(Names.Text("NoLevel", number));

        void Load()
        {
            LevelChange(new(number), new(LibraryEntry.Read(Files, number).Draft ?? entry.Draft));
            TakeUpUnsaved();
        }
    }

    public void LoadNeighbour(int step)
    {
        if (Address.Number + step >= 1) LoadLevelNow(Address.Number + step);
    }

    public void LevelChange(LevelAddress address, EditorLevel level)
    {
        Address = address;
        Edited = level;
        onDisk = Files.TextOf(address);
        Tools.Chosen = null;
        Tools.ChosenStep = -1;
        Tools.OffAllModes();
    }

    /// <summary>Unsaved work stays at hand, and will be saved for the new profile.</summary>
    public void SelectProfile(string name)
    {
        Files.Profiles.OnSelectProfile(name);
        Try(name, Files.CreateFolder);
        if (!Edited.IsSaved || Address.File is not null) return;
        LevelChange(Address, LibraryEntry.Read(Files, Address.Number).Draft is { } draft ? new(draft) : new(Edited.Draft, isSaved: false));
    }

    /// <summary>Does something that would lose unsaved work, once the designer has said what is to become of that.</summary>
    public void AskFirst(Action leave)
    {
        if (Edited.IsSaved)
        {
            Leave();
            return;
        }
        if (App.Ui.Panels is [.., { Name: "Unsaved" }]) return;
        // The second click of a double one must not throw the work away.
        var dialog = new BenchDialog(Bench, "Warning", Names.Text("Unsaved", ("level", Title)), 640) { Name = "Unsaved", DeafTime = 0.35 };
        dialog.Content.Put(Bench.Say(Names.Text("UnsavedQuestion")), new Spacer(0, 4), Bench.Line(
            dialog.Answer(Names.Text("Discard"), "Delete", Leave, "ButtonRed"), new Spacer(), dialog.Answer(Names.Text("Cancel"), null),
            dialog.Answer(Names.Text("Save"), "Save", () => SaveLevel(leave), "ButtonGreen")));
        App.Ui.Open(dialog);

        void Leave()
        {
            DropUnsaved();
            leave();
        }
    }

    /// <summary>False, and a sentence, while the game could not read the level. Goals that can't be met stop nobody from trying.</summary>
    public bool CanBePlayed()
    {
        if (Findings.FirstOrDefault(found => found.IsUnplayable) is not { } fault) return true;
        Bench.ShowToast(Names.Text("Unplayable", ("fault", fault.Text)), ToastMessageType.Error);
        return false;
    }

    public void PingProfileAssetSavePath() => PingPath(Files.GetLevelSaveFullPath(Address));

    public void PingPath(string file)
    {
        var folder = Path.GetDirectoryName(file) is { Length: > 0 } holder ? holder : ".";
        App.Ui.CopyToClipboard(folder);
        Bench.ShowToast(Names.Text("Folder", ("folder", folder)));
        OpenFolder?.Invoke(folder);
    }

    public void Warn(Words sentence) => Bench.ShowToast(sentence, ToastMessageType.Warning);

    /// <summary>Half a belt portal stays out of the file.</summary>
    private LevelDraft FinalDraft()
    {
        var final = Level.Copy();
        final.transporterObstaclePortals = final.GetAllFinalPortals();
        return Edited.Draft with { Level = final };
    }

    private void KeepUnsaved()
    {
        if (Edited.Draft != kept)
        {
            kept = Edited.Draft;
            if (Edited is { IsSaved: false, CanUndo: true }) Try(Address.LevelFileName, () => Rescue());
            else DropUnsaved();
        }
        App.Game.Clocks.Real.After(KeepPause, KeepUnsaved, App.Life);
    }

    private void DropUnsaved() => Try(Address.LevelFileName, () => Files.DropUnsaved(Address));

    /// <summary>What an editor that was killed had not saved is one step on from the file.</summary>
    private bool TakeUpUnsaved()
    {
        if (Files.ReadUnsaved(Address) is not { } left) return false;
        Edited.UpdateCurrentLevel(left with { Difficulty = Edited.Draft.Difficulty, Listing = Edited.Draft.Listing });
        if (Edited.CanUndo) onDisk = Files.FileOfUnsaved(Address) ?? onDisk;
        if (Edited.CanUndo) Warn(Names.Text("TakenUp"));
        return Edited.CanUndo;
    }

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

    /// <summary>What has been worked out about one state of the level.</summary>
    private sealed class Knowledge(CandyLevelData level, List<Finding> findings, Life life)
    {
        public CandyLevelData Level => level;

        public List<Finding> Findings { get; set; } = findings;

        public bool IsBeingTried { get; set; }

        public Dictionary<(Match3TargetItemEnum, bool), int> Supplies { get; } = [];

        /// <summary>Ends with the next edit.</summary>
        public Life Life => life;
    }
}
