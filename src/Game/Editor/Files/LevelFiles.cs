using System.Text;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Editor;

/// <summary>All files that the editor reads and writes.</summary>
/// <param name="game">The game's levels.</param>
/// <param name="own">The editor's folder: profiles, reports, pictures.</param>
/// <param name="named">Where the files lie that are named on the command line.</param>
public sealed partial class LevelFiles(IShelf game, IShelf own, IShelf named, LevelEditorProfilesManager profiles)
{
    private const string IndexFile = "LevelInfoCollection.json";

    /// <summary>Ends the name of what unsaved work was begun from.</summary>
    private const string Begun = ".begun";

    public LevelEditorProfilesManager Profiles => profiles;

    /// <summary>All levels that there are, in order.</summary>
    public List<int> Numbers() =>
    [
        .. game.List("").Concat(profiles.GetCurrentLevelExportPath() is { } folder ? own.List(folder) : [])
            .Where(name => name.EndsWith(".json", StringComparison.Ordinal)).Select(name => LevelAddress.Of(name[..^5]).Number)
            .Where(number => number > 0).Distinct().Order(),
    ];

    /// <summary>What its file holds now. Null when there is none, or it can't be read.</summary>
    public string? TextOf(LevelAddress address)
    {
        try
        {
            return Read(address);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Null when there is no such level.</summary>
    /// <exception cref="BrokenLevelException"/>
    /// <exception cref="IOException"/>
    public LevelDraft? Open(LevelAddress address)
    {
        if (Read(address) is not { } text) return null;
        try
        {
            return LevelDrafts.Read(address.LevelFileName, text) with
            {
                Difficulty = Index().GetLevelDifficulty(address.Number),
                Listing = ListingOf(address),
            };
        }
        catch (BrokenLevelException broken) when (ReadUnsaved(address) is not null)
        {
            var kept = $"unsaved work on it lies in {own.PathOf(UnsavedName(address))}, and comes back as soon as this file can be read.";
            throw new BrokenLevelException(address.LevelFileName, [.. broken.Faults, kept]);
        }
    }

    /// <summary>Its number in the list of levels; 0 while it is not listed.</summary>
    public int IdOf(LevelAddress address) => ListingOf(address).Id;

    /// <exception cref="IOException"/>
    public void SaveLevel(LevelAddress address, LevelDraft draft)
    {
        Write(address, LevelWriter.Write(draft));
        if (address.File is not null) return;
        if (Index().GetLevelDifficulty(address.Number) != draft.Difficulty) SaveDifficulty(address.Number, draft.Difficulty);
        var list = LevelList.Read(Read(LevelList.FileName));
        if (list is null && draft.Listing != new Listing())
            throw new IOException($"{LevelList.FileName} can't be read, so owner, group and type are not saved.");
        if (list?.SaveOrUpdate(address.Number, draft.Listing) == true) WriteOnDesk(LevelList.FileName, LevelWriter.WriteTable(list, ""));
    }

    /// <summary>Makes the folder that saves go to.</summary>
    /// <exception cref="IOException"/>
    public void CreateFolder() => Desk().Shelf.CreateFolder(Desk().Folder);

    /// <summary>Where a save goes.</summary>
    public string GetLevelSaveFullPath(LevelAddress address) =>
        address.File is { } file ? named.PathOf(file) : Desk().Shelf.PathOf(GetCurrentLevelLoadPath(address.LevelFileName));

    /// <summary>Writes into the editor's folder, and never out of it, whatever the name holds.</summary>
    /// <returns>Where it went.</returns>
    /// <exception cref="IOException"/>
    public string Keep(string name, ReadOnlySpan<byte> content)
    {
        var clean = Clean(name);
        own.Write(clean, content);
        return own.PathOf(clean);
    }

    /// <summary>Puts unsaved work where the next start finds it.</summary>
    /// <param name="file">What the level's own file held when the work was begun.</param>
    /// <returns>Where it went.</returns>
    /// <exception cref="IOException"/>
    public string KeepUnsaved(LevelAddress address, LevelDraft draft, string? file = null)
    {
        if (file is not null) Keep(UnsavedName(address) + Begun, Encoding.UTF8.GetBytes(file));
        return Keep(UnsavedName(address), Encoding.UTF8.GetBytes(LevelWriter.Write(draft)));
    }

    /// <summary>What the level's file held when the work on it was begun. Null where there was none.</summary>
    /// <exception cref="IOException"/>
    public string? FileOfUnsaved(LevelAddress address) => own.Read(UnsavedName(address) + Begun);

    /// <summary>Null when none was left, or nothing can be made of it.</summary>
    /// <exception cref="IOException"/>
    public LevelDraft? ReadUnsaved(LevelAddress address)
    {
        try
        {
            return own.Read(UnsavedName(address)) is { } text ? LevelDrafts.Read(address.LevelFileName, text) : null;
        }
        catch (BrokenLevelException)
        {
            return null;
        }
    }

    /// <exception cref="IOException"/>
    public void DropUnsaved(LevelAddress address)
    {
        own.Delete(UnsavedName(address));
        own.Delete(UnsavedName(address) + Begun);
    }

    private static string Clean(string name)
    {
        var parts = name.Split('/', '\\').Select(part => string.Concat(part.Where(IsSafe)).Trim(' ', '.')).Where(part => part != "");
        return string.Join('/', parts);

        static bool IsSafe(char letter) => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_' or '.';
    }

    // Two folders may each have a file of this name.
    private string UnsavedName(LevelAddress address) =>
        Clean($"unsaved/{(address.File is { } file ? named.PathOf(file) : address.LevelFileName)}");

    private Listing ListingOf(LevelAddress address) => LevelList.Read(Read(LevelList.FileName))?.ListingOf(address.Number) ?? new();

    private LoadLevelFromScriptable Index() => new(Read, Log.Silent);

    private (IShelf Shelf, string Folder) Desk() => profiles.GetCurrentLevelExportPath() is { } folder ? (own, folder) : (game, "");

    private string GetCurrentLevelLoadPath(string name) => Desk().Folder + name;

    private string? Read(LevelAddress address) => address.File is { } file ? named.Read(file) : Read(address.LevelFileName);

    private string? Read(string name) => Desk().Shelf.Read(GetCurrentLevelLoadPath(name)) ?? game.Read(name);

    private void SaveDifficulty(int number, CandyLevelDifficulty difficulty)
    {
        var index = Index().GetLevelInfoCollection();
        var text = Read(IndexFile);
        if (index.candyLevelInfos.Count == 0 && text?.Contains(nameof(CandyLevelInfo.levelNo)) == true)
            throw new IOException($"{IndexFile} can't be read, so the difficulty is not saved.");
        index.candyLevelInfos.RemoveAll(info => (info.levelNo, info.canyLeveltype) == (number, CandyLevelTypeEnum.MainUser));
        if (difficulty != default)
            index.candyLevelInfos.Add(new LevelRecord { levelNo = number, difficulty = $"{difficulty}" }.GetLevelInfo());
        index.candyLevelInfos = [.. index.candyLevelInfos.OrderBy(info => info.levelNo)];
        WriteOnDesk(IndexFile, LevelWriter.WriteTable(index, text is null ? "" : LevelDrafts.CommentOf(text)));
    }

    private void Write(LevelAddress address, string text)
    {
        if (address.File is { } file) named.Write(file, Encoding.UTF8.GetBytes(text));
        else WriteOnDesk(address.LevelFileName, text);
    }

    private void WriteOnDesk(string name, string text) => Desk().Shelf.Write(GetCurrentLevelLoadPath(name), Encoding.UTF8.GetBytes(text));
}
