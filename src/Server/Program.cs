using System.CommandLine;
using System.Data.Common;
using System.Net.Sockets;
using System.Security.Cryptography;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Server;

Terminal.SpeakUtf8();
var listen = new Option<string?>("--listen")
{
    Description = $"The address for games: {new ServerSettings().Listen} by default; 0.0.0.0:7373 accepts other devices.",
    HelpName = "ADDRESS",
};
var database = new Option<string?>("--database")
{
    Description = "Store the documents in this PostgreSQL, which several servers can share. DORNAPEL_DATABASE does the same.",
    HelpName = "postgres://…",
};
var data = new Option<string?>("--data") { Description = "The folder for server.json, files/ and the documents.", HelpName = "DIR" };

var program = new RootCommand("Dornapel's server: saves, teams and chats for players on several devices.") { listen, database, data };
program.HelpName = "./play serve";
program.SetAction(async (call, _) =>
{
    try
    {
        var folder = call.GetValue(data) ?? Path.Combine(DataFolder.UsualPath(), "server");
        var settings = ServerSettings.Read(folder);
        settings = settings with
        {
            Listen = call.GetValue(listen) ?? settings.Listen,
            Database = call.GetValue(database) ?? settings.Database,
        };

        var log = new Log((level, line) =>
        {
            if (level >= LogLevel.Info) Console.Error.WriteLine($"{TimeProvider.System.GetUtcNow():u} {level}: {line}");
        });
        await using var server = await CloudServer.Start(settings, folder, log);
        Console.WriteLine($"Listening on {server.Address} until Ctrl+C.");
        await server.WaitForEnd();
        return 0;
    }
    catch (Exception e) when ((e is SettingException ? e.InnerException : e) is FormatException or ArgumentException or IOException
        or SocketException or DbException or StorageException or UnauthorizedAccessException or CryptographicException
        or NotImplementedException)
    {
        Console.Error.WriteLine(e is SettingException wrong
            ? $"The server can't start with {NameOf(wrong)} {wrong.Message}"
            : $"The server can't start: {e.Message}");
        return 1;
    }

    // A value can also come from server.json or the environment. Only the folder, in which server.json is, always comes from the option.
    string NameOf(SettingException wrong) => wrong.Name == "data" || call.GetValue<string?>($"--{wrong.Name}") is not null
        ? $"--{wrong.Name}" : $"the setting \"{wrong.Name}\",";
});

var commandLine = program.Parse(args);
if (CommandLineErrors.Find(commandLine) is { } misuse)
{
    Terminal.Remark(misuse);
    return 1;
}
// The web server itself handles Ctrl+C and the system's other requests to end.
return await commandLine.InvokeAsync(new() { ProcessTerminationTimeout = null });
