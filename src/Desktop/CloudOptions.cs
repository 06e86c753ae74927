using System.CommandLine;
using System.Text;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Where the documents are that players share.</summary>
/// <param name="Server">As it was typed.</param>
/// <param name="Folder">Of the documents on this machine.</param>
internal sealed record CloudOptions(string? Server, bool MayBePlain, string? Folder)
{
    private const string NoServer = "none";
    private const string ServerFile = "server.txt";

    private static readonly Option<string?> server = new("--server")
    {
        Description = $"Play with others on this server (./play serve starts one). It is remembered until --server {NoServer}. "
            + "Give it the same address on all your devices, or you are another player.",
        HelpName = "ADDRESS",
        Recursive = true,
    };

    private static readonly Option<bool> plain = new("--allow-http")
    {
        Description = "Speak plain http to that server: for friends on a network that they trust.",
        Recursive = true,
    };

    private static readonly Option<string?> folder = new("--cloud")
    {
        Description = "Share teams and chats through this folder, and not through the one that all games of this user have.",
        HelpName = "DIR",
        Recursive = true,
    };

    public static void AddTo(Command program)
    {
        program.Add(server);
        program.Add(plain);
        program.Add(folder);
        server.Validators.Add(given =>
        {
            try
            {
                if (given.GetValue(folder) is not null) given.AddError("Give --server or --cloud, not both.");
                else if (given.GetValue(server) is { } text and not NoServer) RemoteHost.Parse(text, given.GetValue(plain));
            }
            catch (FormatException wrong)
            {
                given.AddError(wrong.Message);
            }
        });
    }

    public static CloudOptions From(ParseResult call) => new(call.GetValue(server), call.GetValue(plain), call.GetValue(folder));

    /// <summary>
    /// The first of: what was asked for, the server that the player's folder remembers, the setting, the folder of this user.
    /// A game without a data folder shares nothing unless it is asked to.
    /// </summary>
    public GameOptions ApplyTo(GameOptions game) =>
        game with { CloudHost = FindHost(game), StaffKey = Environment.GetEnvironmentVariable("DORNAPEL_STAFF_KEY") };

    /// <summary>Tools go by nothing that a folder remembers: a server has to be named, or it is the folder of this user.</summary>
    public static GameOptions ForStaff(GameOptions game)
    {
        try
        {
            return game with { CloudHost = game.CloudHost ?? Keeper.In(Path.Combine(DataFolder.UsualPath(), "cloud"), game.Log) };
        }
        catch (StorageException none)
        {
            throw new StorageException("This user has no documents on this machine. Name their folder with --cloud, or a --server.", none);
        }
    }

    private ICloudHost? FindHost(GameOptions game)
    {
        if (Folder is not null) return Keeper.In(Folder, game.Log);
        var addresses = Server is null ? null : Server == NoServer ? [] : RemoteHost.Parse(Server, MayBePlain);
        if (game.Data is not { } data) return addresses is [_, ..] ? new RemoteHost(addresses, game.Log) : null;
        if (addresses is not null) data.Replace(ServerFile, Encoding.UTF8.GetBytes(string.Join(',', addresses)));
        addresses ??= data.Read(ServerFile, Remembered) ?? FromSetting(game);
        return addresses.Count > 0 ? new RemoteHost(addresses, game.Log) : Keeper.In(Path.Combine(UsualPath(data), "cloud"), game.Log);
    }

    private IReadOnlyList<Uri> FromSetting(GameOptions game) =>
        new GameConfigManager(game.ReadData("settings.json"), game.Log).GetServersConfiguration("Server", MayBePlain);

    private static IReadOnlyList<Uri> Remembered(byte[] file)
    {
        var text = Encoding.UTF8.GetString(file);
        return text.Trim() == "" ? [] : RemoteHost.Parse(text, mayBePlain: true);
    }

    private static string UsualPath(DataFolder data)
    {
        try
        {
            return DataFolder.UsualPath();
        }
        catch (StorageException)
        {
            // A user without a home has only the folder that was named.
            return data.Path;
        }
    }
}
