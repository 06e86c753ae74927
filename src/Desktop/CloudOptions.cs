using System.CommandLine;
using System.Text;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Where the game finds the documents that players share.</summary>
/// <param name="Server">The address, as it was typed.</param>
/// <param name="MayBePlain">Whether the server may be reached by plain http.</param>
/// <param name="Folder">The folder of the documents on this device.</param>
internal sealed record CloudOptions(string? Server, bool MayBePlain, string? Folder)
{
    private const string NoServer = "none";
    private const string ServerFile = "server.txt";
    private const string CloudFolder = "cloud";

    /// <summary>The folder of a driven player's documents, and the name of their host.</summary>
    private const string Driven = "driven";

    private static readonly Option<string?> server = new("--server")
    {
        Description = $"Play with others on this server, which ./play serve starts. The game remembers it until --server {NoServer}. "
            + "Use the same address on all your devices, or you become another player.",
        HelpName = "ADDRESS",
        Recursive = true,
    };

    private static readonly Option<bool> plain = new("--allow-http")
    {
        Description = "Allow plain http to that server, for friends on a network that they trust.",
        Recursive = true,
    };

    private static readonly Option<string?> folder = new("--cloud")
    {
        Description = "Share teams and chats through this folder.",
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
            catch (FormatException error)
            {
                given.AddError(error.Message);
            }
        });
    }

    public static CloudOptions From(ParseResult call) => new(call.GetValue(server), call.GetValue(plain), call.GetValue(folder));

    /// <summary>
    /// Takes the documents from the first of these: an option, the server that the player's folder remembers, the server in the
    /// settings, and this user's folder. A game without a data folder shares nothing, unless an option asks for it.
    /// </summary>
    /// <param name="isDriven">
    /// Whether a script plays. In place of the last two, where it would be among real players, it gets documents in the player's folder.
    /// The window uses them too if the player's first account is there.
    /// </param>
    public GameOptions ApplyTo(GameOptions game, bool isDriven) =>
        game with { CloudHost = FindHost(game, isDriven), StaffKey = Environment.GetEnvironmentVariable("DORNAPEL_STAFF_KEY") };

    /// <summary>Tools ignore the remembered server. They use the options, or else this user's folder.</summary>
    public static GameOptions ForStaff(GameOptions game)
    {
        try
        {
            return game with { CloudHost = game.CloudHost ?? LocalHost.In(Path.Combine(DataFolder.UsualPath(), CloudFolder), game.Log) };
        }
        catch (StorageException error)
        {
            throw new StorageException("This user has no documents on this device. Name their folder with --cloud, or a --server.", error);
        }
    }

    private ICloudHost? FindHost(GameOptions game, bool isDriven)
    {
        if (Folder is not null) return IsOwnFolder(game.Data) ? LocalHost.In(Folder, game.Log) : LocalHost.InNamedFolder(Folder, game.Log);
        // Null if no server was given, and empty if the player wants none.
        IReadOnlyList<Uri>? addresses = Server switch
        {
            null => null,
            NoServer => [],
            _ => RemoteHost.Parse(Server, MayBePlain),
        };
        if (game.Data is not { } data) return addresses is { Count: > 0 } ? new RemoteHost(addresses, game.Log) : null;
        if (addresses is not null) data.Replace(ServerFile, Encoding.UTF8.GetBytes(string.Join(',', addresses)));
        addresses ??= data.Read(ServerFile, Remembered);
        if (addresses is { Count: > 0 }) return new RemoteHost(addresses, game.Log);

        var isDrivenPlayer = isDriven || new Keyring(data).FirstHost == Driven;
        if (isDrivenPlayer) return LocalHost.In(data.PathOf(Driven), game.Log, name: Driven);
        addresses ??= FromSetting(game);
        return addresses.Count > 0 ? new RemoteHost(addresses, game.Log)
            : LocalHost.In(OwnFolder(data), game.Log);
    }

    /// <summary>Whether the chosen folder has this user's own documents, which the game also uses without the option.</summary>
    private bool IsOwnFolder(DataFolder? data) =>
        data is not null && Path.TrimEndingDirectorySeparator(Path.GetFullPath(Folder!)) == Path.GetFullPath(OwnFolder(data));

    private IReadOnlyList<Uri> FromSetting(GameOptions game) =>
        new GameConfigManager(game.ReadData("settings.json"), game.Log).GetServersConfiguration("Server", MayBePlain);

    private static IReadOnlyList<Uri> Remembered(byte[] file)
    {
        var text = Encoding.UTF8.GetString(file);
        // The address was checked when the player gave it.
        return text.Trim() == "" ? [] : RemoteHost.Parse(text, mayBePlain: true);
    }

    private static string OwnFolder(DataFolder data)
    {
        try
        {
            return Path.Combine(DataFolder.UsualPath(), CloudFolder);
        }
        catch (StorageException)
        {
            // This user has no home folder, so the game's data folder takes its place.
            return Path.Combine(data.Path, CloudFolder);
        }
    }
}
