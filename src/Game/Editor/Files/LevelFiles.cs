using System.Text;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Editor;

/// <summary>All files that the editor reads and writes.</summary>
/// <param name="game">The game's levels.</param>
/// <param name="own">The editor's folder: profiles, reports, pictures.</param>
/// <param name="named">The folder for level files that are given on the command line.</param>
public sealed partial class LevelFiles(IFileStore game, IFileStore own, IFileStore named, LevelEditorProfilesManager profiles)
{
    private const string IndexFile = "LevelInfoCollection.json";

    /// <summary>The ending of the file that holds the level as it was before the unsaved work.</summary>
    private const string OriginalSuffix = ".begun";

    public LevelEditorProfilesManager Profiles => profiles;

    /// <summary>The numbers of all levels, in order.</summary>
    public List<int> Numbers() =>
    [
        .. game.List("").Concat(profiles.GetCurrentLevelExportPath() is { } folder ? own.List(folder) : [])
            .Where(name => name.EndsWith(".json", StringComparison.Ordinal)).Select(name => LevelAddress.Of(name[..^5]).Number)
            // A file that isn't a level has the number 0.
            .Where(number => number > 0).Distinct().Order(),
    ];

    /// <summary>The present content of the level's file. Null when there is none, or it can't be read.</summary>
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

    /// <summary>Reads a level. Returns null if there is no such level.</summary>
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
            var notice =
                $"unsaved work on it lies in {own.PathOf(UnsavedName(address))}, and comes back as soon as this file can be read.";
            throw new BrokenLevelException(address.LevelFileName, [.. broken.Faults, notice]);
        }
    }

    /// <summary>The level's id in the list of levels; 0 if it isn't listed.</summary>
    public int IdOf(LevelAddress address) => ListingOf(address).Id;

    /// <exception cref="IOException"/>
    public void SaveLevel(LevelAddress address, LevelDraft draft)
    {
        Write(address, LevelWriter.Write(draft));
        // Only levels with a number have an entry in the index and in the list.
        if (address.File is not null) return;
        if (Index().GetLevelDifficulty(address.Number) != draft.Difficulty) SaveDifficulty(address.Number, draft.Difficulty);

        var list = LevelList.Read(Read(LevelList.FileName));
        if (list is null && draft.Listing != new Listing())
            throw new IOException($"{LevelList.FileName} can't be read, so owner, group and type are not saved.");
        var isListChanged = list?.SaveOrUpdate(address.Number, draft.Listing) == true;
        if (isListChanged) WriteToTarget(LevelList.FileName, LevelWriter.WriteTable(list, comment: ""));
    }

    /// <summary>Creates the folder that levels are saved to.</summary>
    /// <exception cref="IOException"/>
    public void CreateFolder() => SaveTarget().Store.CreateFolder(SaveTarget().Folder);

    /// <summary>The full path that the level is saved to.</summary>
    public string GetLevelSaveFullPath(LevelAddress address) =>
        address.File is { } file ? named.PathOf(file) : SaveTarget().Store.PathOf(GetCurrentLevelLoadPath(address.LevelFileName));

    /// <summary>Writes a file into the editor's folder. The name can't lead out of it.</summary>
    /// <returns>The full path of the file.</returns>
    /// <exception cref="IOException"/>
    public string Keep(string name, ReadOnlySpan<byte> content)
    {
        var clean = Clean(name);
        own.Write(clean, content);
        return own.PathOf(clean);
    }

    /// <summary>Stores unsaved work, which the next start of the editor restores.</summary>
    /// <param name="originalText">The content of the level's own file when the work began.</param>
    /// <returns>The full path of the stored work.</returns>
    /// <exception cref="IOException"/>
    public string KeepUnsaved(LevelAddress address, LevelDraft draft, string? originalText = null)
    {
        if (originalText is not null) Keep(UnsavedName(address) + OriginalSuffix, Encoding.UTF8.GetBytes(originalText));
        return Keep(UnsavedName(address), Encoding.UTF8.GetBytes(LevelWriter.Write(draft)));
    }

    /// <summary>The content of the level's file when the unsaved work on it began. Null where there was none.</summary>
    /// <exception cref="IOException"/>
    public string? ReadOriginalOfUnsaved(LevelAddress address) => own.Read(UnsavedName(address) + OriginalSuffix);

    /// <summary>Reads the unsaved work on a level. Returns null when there is none, or it can't be read.</summary>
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
        own.Delete(UnsavedName(address) + OriginalSuffix);
    }

    private static string Clean(string name)
    {
        var parts = name.Split('/', '\\').Select(part => string.Concat(part.Where(IsSafe)).Trim(' ', '.')).Where(part => part != "");
        return string.Join('/', parts);

        static bool IsSafe(char letter) => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_' or '.';
    }

    // Two files from the command line may have the same name, so their full paths tell them apart.
    private string UnsavedName(LevelAddress address) =>
        Clean($"unsaved/{(address.File is { } file ? named.PathOf(file) : address.LevelFileName)}");

    private Listing ListingOf(LevelAddress address) => LevelList.Read(Read(LevelList.FileName))?.ListingOf(address.Number) ?? new();

    private LoadLevelFromScriptable Index() => new(Read, Log.Silent);

    private (IFileStore Store, string Folder) SaveTarget() =>
        profiles.GetCurrentLevelExportPath() is { } folder ? (own, folder) : (game, "");

    private string GetCurrentLevelLoadPath(string name) => SaveTarget().Folder + name;

    private string? Read(LevelAddress address) => address.File is { } file ? named.Read(file) : Read(address.LevelFileName);

    private string? Read(string name) => SaveTarget().Store.Read(GetCurrentLevelLoadPath(name)) ?? game.Read(name);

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
        WriteToTarget(IndexFile, LevelWriter.WriteTable(index, text is null ? "" : LevelDrafts.CommentOf(text)));
    }

    private void Write(LevelAddress address, string text)
    {
        if (address.File is { } file) named.Write(file, Encoding.UTF8.GetBytes(text));
        else WriteToTarget(address.LevelFileName, text);
    }

    private void WriteToTarget(string name, string text) =>
        SaveTarget().Store.Write(GetCurrentLevelLoadPath(name), Encoding.UTF8.GetBytes(text));
}
