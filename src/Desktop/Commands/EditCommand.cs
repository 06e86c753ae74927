/*
 * Builds the command that either edits a level in a window or draws levels to picture files.
 * Editing goes through PlayCommand.Play with a data folder of its own, and the Open callback puts
 * the editor into the session and takes over the question whether the window may close. Drawing
 * uses an unattended session without a data folder. DriveCommand shares OpenData and OpenIn, so a
 * script works on the same files as the window.
 */
using System.CommandLine;
using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.Editor;
using Dornapel.Game.Levels;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Window;

namespace Dornapel.Desktop;

/// <summary>Opens the level editor in its own window.</summary>
internal static class EditCommand
{
    public static Command Create()
    {
        var level = new Argument<string?>("LEVEL")
        {
            Description = "A level's number, or its file. If it doesn't exist, a new level is started.",
            Arity = ArgumentArity.ZeroOrOne,
        };
        var picture = new Option<string?>("--picture")
        {
            Description = "Draw the level to this file, without a window. Without a LEVEL, draw all levels into this folder.",
            HelpName = "OUT",
        };
        var command = new Command("edit", "Paint a level, see whether it can be won, try it and save it.") { level, picture };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            // A missing level stays null here because the two modes read it differently: drawing
            // takes it as all levels, while editing falls back to level 1.
            var named = call.GetValue(level) ?? options.Level;
            if (call.GetValue(picture) is { } output) Draw(options, named, output);
            else Edit(options, named ?? "1");
        });
        return command;
    }

    /// <summary>Opens the editor's own folder. The editor never touches the player's data.</summary>
    public static DataFolder OpenData(StartOptions options) =>
        new(Path.Combine(options.Data ?? DataFolder.UsualPath(), "editor"), options.Log);

    public static LevelEditorManager OpenIn(Session session, string level) =>
        LevelEditorUIManager.Open(session.App, FilesOf(session), AddressOf(level)).Manager;

    /// <summary>
    /// A folder is refused here, before LevelAddress interprets the text as a number or a file.
    /// </summary>
    private static LevelAddress AddressOf(string level) => Directory.Exists(level)
        ? throw new IOException($"{level} is a folder. Name a level's number, or its file.")
        : LevelAddress.Of(level);

    /// <summary>
    /// The editor's own files are kept in the session's data folder. A session without one, as in
    /// Draw, gets a store in memory that ends with it.
    /// </summary>
    private static LevelFiles FilesOf(Session session) => new(
        game: new DiskFileStore(session.App.Assets.PathOf("levels")),
        own: session.Game.Options.Data is { } data ? new DiskFileStore(data.Path) : new MemoryFileStore(),
        named: new DiskFileStore(root: ""),
        profiles: new(session.Game.Preferences, session.Game.Log));

    private static void Edit(StartOptions options, string level)
    {
        using var data = OpenData(options);
        // Open sets this variable, so it is still null in the finally block if the start failed
        // before the editor existed. After a restart it holds the newest editor.
        LevelEditorManager? editor = null;
        var hasAnswered = false;
        try
        {
            PlayCommand.Play(options, data, isWide: true, Open);
        }
        finally
        {
            // After Ctrl+C, a kill or an error, nobody was asked whether to save.
            if (editor is { Edited.IsSaved: false } && !hasAnswered)
            {
                // By now Play has returned or thrown and its session is disposed, but the data
                // folder is still open, because its using belongs to this method.
                var rescuedFile = editor.Rescue();
                Console.Error.WriteLine($"The unsaved work is in {rescuedFile}. It comes back when you open the level again.");
            }
        }

        void Open(Session session, GameWindow window)
        {
            editor = OpenIn(session, level);
            editor.OpenFolder = folder => Show(folder, options.Log);
            window.MayClose = () =>
            {
                // The trial run of the level is left first, so that the question is asked in the
                // editor.
                TestPlay.Leave(editor);
                editor.AskFirst(() =>
                {
                    // This is set before the window closes, so the finally block respects the
                    // answer. A player who chose to discard the work gets no rescued file.
                    hasAnswered = true;
                    window.Close();
                });
                // The window closes later, after the player's answer.
                return false;
            };
        }
    }

    private static void Show(string folder, Log log)
    {
        try
        {
            // The shell picks the program for the folder. Start may return null if no new process
            // was needed, and Dispose only releases the handle without closing what was opened.
            Process.Start(new ProcessStartInfo(Path.GetFullPath(folder)) { UseShellExecute = true })?.Dispose();
        }
        catch (System.ComponentModel.Win32Exception error)
        {
            log.Info($"This desktop can't show a folder: {error.Message}");
        }
    }

    private static void Draw(StartOptions options, string? level, string output)
    {
        using var session = new Session(options.ForGame() with { IsUnattended = true });
        var files = FilesOf(session);
        var pictures = new LevelPictures(session.Stage);
        var disk = new DiskFileStore(root: "");
        var addresses = level is null ? files.Numbers().ConvertAll(number => new LevelAddress(number)) : [AddressOf(level)];
        foreach (var address in addresses)
        {
            // A missing level is an error here, while the editor would start a new one. Pictures
            // written before it stay on the disk.
            var draft = files.Open(address) ?? throw new BrokenLevelException(address.LevelFileName, ["there is no such level."]);
            // With all levels, the output is a folder: level 12 and the output pics give
            // pics/12.png. With one level, the output is the file itself.
            var file = level is null ? Path.Combine(output, $"{address.Number}.png") : output;
            disk.Write(file, pictures.CaptureAndAutoCropScreenshot(draft.Level));
        }
    }
}
