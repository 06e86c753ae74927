/*
 * Writes a desktop entry file for the menu of a Linux desktop, and rewrites it later when its text
 * has changed. The command from Create writes or removes the file, while a running game calls
 * KeepUpToDate, which only touches a file that is already there. Both take the content from Text,
 * which gets the quoted start line from StartCommand. That line is also the entry's identity: an
 * update goes ahead only if the file holds the very line that this game would write.
 */
using System.CommandLine;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>The game's entry in the desktop's menu, with its shortcuts as actions. It is made only if the player asks for it.</summary>
internal static class DesktopEntry
{
    /// <summary>
    /// DoNotVerify returns the path even if the folder doesn't exist yet. Without it, .NET would
    /// return an empty string, and the entry would land relative to the working directory.
    /// </summary>
    private static string EntryPath => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "applications", "dornapel.desktop");

    public static Command Create()
    {
        var remove = new Option<bool>("--remove") { Description = "Remove the entry again." };
        var command = new Command("desktop-entry", "Put the game into the menu of a Linux desktop, with its shortcuts.") { remove };
        command.SetAction(call =>
        {
            if (OperatingSystem.IsWindows() || OperatingSystem.IsMacOS())
            {
                Console.Error.WriteLine("This command only works on Linux desktops.");
                return 1;
            }
            if (call.GetValue(remove))
            {
                // File.Delete accepts a missing file but throws if the folder is missing, hence
                // the check. Removing an entry that isn't there succeeds.
                if (File.Exists(EntryPath)) File.Delete(EntryPath);
                return 0;
            }
            var options = StartOptions.From(call);
            using var data = Open(options);
            var game = data is null ? options.ForGame() : options.ForGame(data);
            // The session exists only to supply the texts and the shortcuts. The language feature
            // is plugged in before Text runs, as Text looks up translated names.
            using var session = new Session(game with { Outside = new() { Locales = Locale.OfTheSystem() } });
            session.App.Plug(new LanguageFeature());
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(EntryPath)!);
                File.WriteAllText(EntryPath, Text(session.App, options.Data));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                throw new IOException($"The entry {EntryPath} can't be written: {e.Message}", e);
            }
            Console.WriteLine(EntryPath);
            return 0;
        });
        return command;
    }

    /// <summary>Keeps the actions up to date, if there is an entry that starts this very game.</summary>
    public static void KeepUpToDate(GameApp app, string? data)
    {
        app.Shortcuts.Changed.Listen(Update);
        // The entry is also compared once shortly after the start, so it catches up even if the
        // shortcuts don't change during this run.
        app.Ui.Stage.Clocks.Real.After(seconds: 5, Update);

        void Update()
        {
            try
            {
                if (!File.Exists(EntryPath)) return;
                var old = File.ReadAllText(EntryPath);
                // The line breaks on both sides make this match a whole line. An action's line
                // goes on with --open and doesn't count, and neither does an entry for another
                // --data folder, so two games with different data leave each other's entries
                // alone.
                if (!old.Contains($"\nExec={StartCommand(data)}\n")) return;
                var text = Text(app, data);
                if (text != old) File.WriteAllText(EntryPath, text);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                app.Game.Log.Warn($"{EntryPath} can't be kept up to date: {e.Message}");
            }
        }
    }

    /// <summary>Returns null while a running game uses the player's data. That game updates the entry itself.</summary>
    private static DataFolder? Open(StartOptions options)
    {
        try
        {
            return new(options.Data, options.Log);
        }
        catch (StorageException)
        {
            return null;
        }
    }

    private static string Text(GameApp app, string? data)
    {
        var start = StartCommand(data);
        var texts = app.Ui.Texts;
        var shortcuts = app.Shortcuts.Offered.ToList();
        // Both raw strings end with an empty line, which gives the last line its line break. The
        // second also starts with one, so a blank line separates the groups.
        return $"""
            [Desktop Entry]
            Type=Application
            Name=Dornapel
            Comment={EscapeValue(texts["Shortcut/Comment"])}
            Categories=Game;LogicGame;
            Icon={Icon("rewards/Coin")}
            Exec={start}
            StartupWMClass=dornapel
            Actions={string.Concat(shortcuts.Select(shortcut => $"{shortcut.shortcutID};"))}

            """ + string.Concat(shortcuts.Select(shortcut => $"""

            [Desktop Action {shortcut.shortcutID}]
            Name={EscapeValue(texts[shortcut.shortcutDisplayName])}
            Icon={Icon(shortcut.shortcutIconName)}
            Exec={start} --open {shortcut.shortcutID}

            """));

        static string Icon(string picture) => EscapeValue(Path.Combine(AssetFolder.Find(), "art", $"{picture}.svg"));
    }

    private static string StartCommand(string? data)
    {
        List<string> words = [Environment.ProcessPath!];
        // If the dotnet host runs the game, the process path names only the host, which needs the
        // assembly as its first argument.
        if (Path.GetFileNameWithoutExtension(words[0]) == "dotnet") words.Add(typeof(DesktopEntry).Assembly.Location);
        // The desktop may start the entry from another working directory, so a relative folder is
        // made absolute.
        if (data is not null) words.AddRange("--data", Path.GetFullPath(data));
        // Two layers of escaping apply, first for the quoted word and then for the value in the
        // file. A folder named a$b becomes a\$b in the quotes and a\\$b in the file; 50% becomes
        // 50%%.
        return EscapeValue(string.Join(' ', words.Select(word =>
            $"\"{string.Concat(word.Select(Escaped))}\"")));

        static string Escaped(char letter) => letter switch
        {
            '"' or '`' or '$' or '\\' => $"\\{letter}",
            '%' => "%%",
            _ => $"{letter}",
        };
    }

    /// <summary>
    /// Backslashes are doubled first. Otherwise the backslash of a freshly written \n would be
    /// doubled too, and the line break would be lost.
    /// </summary>
    private static string EscapeValue(string text) => text.Replace("\\", @"\\").Replace("\n", @"\n").Replace("\r", @"\r");
}
