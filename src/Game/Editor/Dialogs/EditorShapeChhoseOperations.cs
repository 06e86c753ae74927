/*
 * Reads all stored levels once on opening and shows those that pass every filter as cards, next to
 * a panel that checks them. The filter controls and card presses only set fields; followed
 * callbacks read these fields to refresh the list, the count, the cards and the buttons at the
 * foot. One check object is shared by the cards and the check panel, so its findings also mark the
 * cards. A level that can't be read stays in the list with a null draft, and code that uses a
 * draft has to allow for that.
 */
using System.Numerics;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The library: pictures of all levels, to open one, to take over its shape, or to check them all.</summary>
public sealed class EditorShapeChhoseOperations : BenchDialog
{
    private const float ListWidth = 1320;
    private const float ListHeight = 760;

    private readonly LevelEditorManager editor;
    /// <summary>
    /// Filled in the constructor and not read again, so the cards show the levels as they were when
    /// the dialog opened.
    /// </summary>
    private readonly List<LibraryEntry> entries;
    private readonly EditorAllLevelTargetCounterSystem check;
    /// <summary>
    /// The level on which the foot's buttons act. Filters don't reset it, so it can be a level that
    /// the list currently hides. Null if the editor's level isn't stored and no card has been
    /// pressed.
    /// </summary>
    private LibraryEntry? chosen;
    private string searchText = "";
    private ShapeType currentShapeType;
    private Match3ToolData? wantedKind;
    private CandyLevelDifficulty? difficulty;

    private KindNames Names => editor.Names;

    public EditorShapeChhoseOperations(LevelEditorManager editor, bool checksAll = false)
        : base(editor.Bench, "Library", editor.Names.Text("Levels"), width: 1840)
    {
        this.editor = editor;
        // LibraryEntry.Read turns a broken level or an I/O error into an entry with a fault, so
        // one bad file doesn't keep the library from opening. Other exceptions still pass through.
        entries = editor.Files.Numbers().ConvertAll(level => LibraryEntry.Read(editor.Files, level));
        chosen = entries.Find(entry => entry.Number == editor.Address.Number);
        check = new(editor, entries, Life);
        if (checksAll) check.CheckForAllLevels();

        // The view reuses its holders while scrolling, so a holder is refilled with a whole new
        // cell for the entry it has to show.
        var list = new Vexo_VerticleRecyclableScrollView<Column, LibraryEntry>(ListWidth, ListHeight, gap: 8, make: () => new(Gap.None),
            (holder, entry) => holder.Refill(ConfigureCell(entry)))
        {
            ColoumnCount = 6,
            Padding = 12,
        };

        var count = Bench.Caption("");
        Bench.Follow(list, _ =>
        {
            var found = entries.FindAll(Matches);
            count.Words = Names.Text("LevelCount", found.Count);
            // Assigns only a changed result, so the list isn't given new items on passes where the
            // filters find the same entries.
            if (!found.SequenceEqual(list.Items)) list.Items = found;
        });
        // No filter is set yet, so a position among all entries is also the position in the list.
        // Without a chosen level the index is -1.
        list.JumpTo(entries.IndexOf(chosen!));

        var listSide = Bench.Stack(Filters(count), new Row(0, list) { Ground = Bench.Art("Well"), IsStill = true }, Foot());
        listSide.FillsWidth = false;
        listSide.Width = ListWidth;
        Content.Put(new Row(24, listSide, new LibraryCheckPanel(editor, check, Open)) { FillsWidth = true, Gravity = Gravity.Top });
    }

    /// <summary>
    /// All conditions must hold, and a filter that is None or null lets everything through. An
    /// unreadable level has the shape None and no difficulty or draft, so it appears only while
    /// those three filters are off.
    /// </summary>
    private bool Matches(LibraryEntry entry)
    {
        // Number, owner and group form one text, so a search can hit any of them. Searching for
        // "12" finds level 12, but also 112 and 120. An unreadable level can be found by its
        // number only.
        var entryText = $"{entry.Number} {entry.Draft?.Listing.Owner} {entry.Draft?.Listing.Group}";
        return entryText.Contains(searchText.Trim(), StringComparison.OrdinalIgnoreCase)
            && (currentShapeType == ShapeType.None || entry.ScreenShotShapeType == currentShapeType)
            && (difficulty is null || entry.Draft?.Difficulty == difficulty)
            && (wantedKind is null || (entry.Draft is { } draft && wantedKind.CountOn(draft.Level) > 0));
    }

    private Row Filters(Label count)
    {
        // The leading null is the choice that turns the filter off. Each obstacle family is
        // represented by one tool made from its key.
        List<Match3ToolData?> kinds =
        [
            null, .. EditorSameTypeValidator.Families.Select(family => Match3ToolData.NewObstacleType(family.Key)),
            .. SquareGroupBlocksOperations.All.Select(Match3ToolData.NewSquareGroupBlock),
        ];
        var shapesDropDown = Bench.Menu(Names.Text("Shape"), Enum.GetValues<ShapeType>,
            shape => new(Names.Text($"Shape/{shape}"), "editor/IconShape"), () => currentShapeType, OnShapeGroupChange);
        var line = Bench.Line(
            Bench.Text(Names.Text("Sought"), () => searchText, text => searchText = text, width: 290, hint: Names.Text("Sought")),
            shapesDropDown,
            Bench.Tool("Random", Names.Text("RandomShape"), ApplyRandomShapeType),
            Bench.Menu(Names.Text("Holds"), () => kinds, ChoiceOf, () => wantedKind, kind => wantedKind = kind),
            Bench.Menu(Names.Text("Difficulty"), () => Enum.GetValues<CandyLevelDifficulty>().Cast<CandyLevelDifficulty?>().Prepend(null),
                kind => kind is null ? Names.Text("AnyDifficulty") : Names.Of(kind.Value), () => difficulty, kind => difficulty = kind),
            new Row(0, count) { Width = 200, Align = Align.Right });
        return line;

        // The block case has to come before the last one, which treats whatever is left as an
        // obstacle.
        Choice ChoiceOf(Match3ToolData? kind) => kind switch
        {
            null => new(Names.Text("HoldsAnything"), "editor/IconObstacles"),
            { Block: { } block } => new(Names.Of(block), "editor/IconBlocks"),
            _ => new(Names.FamilyOf(kind.ObstacleItemType), EditorSpritesCollections.GetSprite(kind.ObstacleItemType)),
        };
    }

    private void OnShapeGroupChange(ShapeType kind) => currentShapeType = kind;

    /// <summary>
    /// Enum values come sorted, so the range from 1 drops None and the pick always sets a real
    /// filter. It can pick the shape that is already set.
    /// </summary>
    private void ApplyRandomShapeType() => currentShapeType = editor.App.Game.DiceFor("Shapes").Pick(Enum.GetValues<ShapeType>()[1..]);

    private Row Foot()
    {
        var open = Bench.Button(Names.Text("Open"), "Folder", LoadLevelNow, "ButtonGreen");
        var take = Answer(Names.Text("TakeShape"), "Shape", LoadShapeLevel, "ButtonBlue");
        var picture = Bench.Button(Names.Text("Picture"), "Picture",
            () => editor.Keep($"ScreenshotsCropped/{chosen!.Number}.png",
                editor.Pictures.CaptureAndAutoCropScreenshot(chosen.Draft!.Level)));
        var line = Bench.Line(
            Bench.Say(() => chosen is null ? "" : NameOf(chosen), 24),
            Bench.Filling(Bench.Say(About, Bench.Small, BenchInk.Quiet)),
            picture, take, open);
        return Bench.Follow(line, _ =>
        {
            // The handlers of these buttons use the chosen entry, and two of them its draft,
            // without a null check. Disabling the buttons here is what keeps them from running
            // without a readable level.
            var canBeRead = chosen?.Draft is not null;
            open.IsEnabled = canBeRead;
            take.IsEnabled = canBeRead;
            picture.IsEnabled = canBeRead;
        });

        Words About()
        {
            // An unreadable level shows its fault in place of its data; with nothing chosen the
            // text is empty.
            if (chosen?.Draft is not { Level: var level } draft) return chosen?.Fault ?? "";
            // Without a group the joined text would end in a comma and a space, so both are
            // trimmed: "Hard, " becomes "Hard".
            return Names.Text(
                "AboutLevel",
                ("width", level.GetDataWidth()), ("height", level.GetDataHeight()), ("moves", level.totalMoves),
                ("difficulty", $"{Names.Of(draft.Difficulty)}, {draft.Listing.Group}".TrimEnd(',', ' ')));
        }
    }

    /// <summary>
    /// The long name needs both a positive id and an owner. All other entries, unreadable ones
    /// included, go by their number.
    /// </summary>
    private Words NameOf(LibraryEntry entry) => entry.Draft?.Listing is { Id: > 0, Owner: not "" } listing
        ? Names.Text("Listed", ("number", entry.Number), ("owner", listing.Owner), ("id", listing.Id))
        : Texts["Level/Number", entry.Number];

    /// <summary>Selects a level in the library.</summary>
    private void ChhooseShape(LibraryEntry entry) => chosen = entry;

    /// <summary>
    /// Passes the chosen level on as the source of a shape only; the editor's address isn't changed
    /// here, unlike when a level is opened.
    /// </summary>
    private void LoadShapeLevel() => editor.Edited.ReplaceSquaresShapeInCurrentLevel(chosen!.Draft!.Level);

    /// <summary>Opens the chosen level. The current level is read again only if it has unsaved changes or its file has changed.</summary>
    private void LoadLevelNow()
    {
        Close();
        // All three must hold to skip loading. If level 12 is open with unsaved changes and 12 is
        // chosen, it is loaded again.
        var isOpenAsStored = chosen!.Number == editor.Address.Number && editor.Edited.IsSaved && !editor.IsChangedOnDisk;
        if (!isOpenAsStored) editor.LoadLevelNow(chosen.Number);
    }

    /// <summary>
    /// Called from a finding's card. Unlike LoadLevelNow it doesn't load the current level again,
    /// so the user returns to it with unsaved changes kept.
    /// </summary>
    private void Open(int level)
    {
        Close();
        if (level != editor.Address.Number) editor.LoadLevelNow(level);
    }

    /// <summary>
    /// The handlers created here capture the entry, so a cell belongs to one entry and can't be
    /// reused for another.
    /// </summary>
    private Node ConfigureCell(LibraryEntry entry)
    {
        var size = new Vector2(192, 172);
        // The thumbnail is 10 smaller than its well each way, 182 by 162, which leaves a border.
        // An unreadable level gets the fault icon.
        var shapeImage = new Row(0, entry.Draft is { } draft
            ? editor.Pictures.Thumbnail(draft.Level, size - new Vector2(10)) : Bench.Icon("Fault", 60))
        {
            Size = size,
            Ground = Bench.Art("Well"),
        };
        // Floats in the upper right corner, at (176, 16), and is shown or hidden by the followed
        // callback below.
        var sign = shapeImage.Add(Bench.Icon("Fault"));
        sign.Floats = true;
        sign.Place = new(size.X - 16, 16);

        var isHard = entry.Draft?.Difficulty is CandyLevelDifficulty.HardLevel or CandyLevelDifficulty.SuperHardLevel;
        // Built for every entry but used only if the level is hard; the default merely fills in
        // for an unreadable level.
        var tag = new Row(0, Bench.Say(Names.Of(entry.Draft?.Difficulty ?? default), 18))
        {
            Fill = Colour.Of("#e0283c"),
            Corner = 8,
            Padding = new(8, 1)
        };

        // The tag for the difficulty leaves less space for goals.
        var maxGoals = entry.Draft?.Difficulty switch
        {
            CandyLevelDifficulty.HardLevel => 2,
            CandyLevelDifficulty.SuperHardLevel => 1,
            _ => 4,
        };
        var goals = entry.Draft?.Level.targetItems.Take(maxGoals)
            .Select(goal => Bench.Picture(Match3TargetItemsImages.Of(goal.type), 30)) ?? [];
        var foot = Bench.Line([Bench.Say($"{entry.Number}", 24), isHard ? tag : null, new Spacer(), .. goals]);
        foot.Spacing = 4;

        var editorShapeItem = new BenchButton(Bench, "Card", new Column(4, shapeImage, foot) { Padding = 8 }) { FillsWidth = true };
        return Bench.Follow(Bench.Pressing(editorShapeItem, () => ChhooseShape(entry)), _ =>
        {
            // A warning changes only the sign, while a fault also changes the card. The chosen
            // look goes first, so on a chosen faulty card only the sign still tells of the fault.
            var worst = check.WorstOf(entry.Number);
            sign.IsVisible = worst is not null;
            sign.Picture = Bench.Art(worst?.IsWarning == true ? "IconWarning" : "IconFault");
            editorShapeItem.Look = entry == chosen ? "CardChosen"
                : worst?.IsWarning == false ? "CardFault"
                : "Card";
        });
    }
}
