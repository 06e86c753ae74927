using System.Net;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dornapel.Server;

/// <summary>The settings from "server.json" in the server's folder. The environment and the command line override them.</summary>
public sealed record ServerSettings
{
    private const int MinStaffKeyLength = 16;

    public string Listen { get; init; } = "127.0.0.1:7373";

    /// <summary>The address of a PostgreSQL; null for a file in the server's folder.</summary>
    public string? Database { get; init; }

    /// <summary>The key with which staff signs in; null if there is no staff.</summary>
    public string? StaffKey { get; init; }

    /// <summary>The providers with which players can sign in. If there are none, players sign in with local accounts.</summary>
    public IReadOnlyList<Provider> Providers { get; init; } = [];

    /// <summary>
    /// The server's public addresses, as players write them after --server. Only there can players sign in with a provider.
    /// </summary>
    public IReadOnlyList<Uri> Addresses { get; init; } = [];

    /// <summary>The addresses or networks of the proxies in front. Only these may say for whom they pass on a request.</summary>
    public IReadOnlyList<string> Proxies { get; init; } = [];

    public Limits Limits { get; init; } = new();

    /// <exception cref="FormatException">Says what is wrong.</exception>
    public static ServerSettings Read(string folder)
    {
        var file = Path.Combine(folder, "server.json");
        try
        {
            var stored = File.Exists(file) ? JsonSerializer.Deserialize<ServerSettings>(File.ReadAllText(file), Strict) : null;
            var settings = stored ?? new();
            settings = settings with
            {
                Database = Environment.GetEnvironmentVariable("DORNAPEL_DATABASE") ?? settings.Database,
                StaffKey = Environment.GetEnvironmentVariable("DORNAPEL_STAFF_KEY") ?? settings.StaffKey,
            };
            if (settings.Fault() is { } fault) throw new FormatException(fault);
            return settings;
        }
        catch (JsonException e)
        {
            throw new FormatException($"{file} can't be read: {e.Message}");
        }
    }

    /// <summary>Reads an address or a network, such as "127.0.0.1" or "172.18.0.0/16". Returns null for any other text.</summary>
    internal static IPNetwork? NetworkOf(string? proxy) =>
        IPAddress.TryParse(proxy, out var address) ? new(address, prefixLength: address.GetAddressBytes().Length * 8)
        : IPNetwork.TryParse(proxy, out var network) ? network
        : null;

    // The secrets must not get into a log.
    public override string ToString() => $"{nameof(ServerSettings)} for {Listen}";

    private static JsonSerializerOptions Strict => new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    private string? Fault()
    {
        if (StaffKey is { Length: < MinStaffKeyLength }) return $"A staff key needs at least {MinStaffKeyLength} characters.";
        var haveValidNames = Providers.All(each =>
            DocumentPath.IsName(each?.Platform) && each!.Platform is not (Account.Local or Account.Device));
        if (!haveValidNames || Providers.DistinctBy(each => each.Platform).Count() < Providers.Count)
        {
            return "Each provider needs a platform of its own, such as GOOGLE or APPLE.";
        }
        if (Providers.FirstOrDefault(each => !IsSafe(each.Issuer)) is { } unsafeProvider)
        {
            return $"The issuer of {unsafeProvider.Platform}, \"{unsafeProvider.Issuer}\", is not an https address.";
        }
        var wrongAddress = Addresses.ToList().FindIndex(each => each is not { IsAbsoluteUri: true, Scheme: "http" or "https" });
        if (wrongAddress >= 0)
            return $"\"{Addresses[wrongAddress]}\" in \"addresses\" is not a whole address, such as https://play.example.org.";
        if (Providers.Count > 0 && Addresses.Count == 0)
        {
            return "Players can sign in with a provider only if server.json has the server's address, as players write it after --server: "
                + "\"addresses\": [\"https://play.example.org\"].";
        }
        var wrongProxy = Proxies.ToList().FindIndex(each => NetworkOf(each) is null);
        if (wrongProxy >= 0)
        {
            return $"Number {wrongProxy + 1} of the proxies, \"{Proxies[wrongProxy]}\", is neither an address nor a network, "
                + "such as 172.18.0.0/16.";
        }

        return JsonSerializer.SerializeToElement(Limits, Strict).EnumerateObject()
            .Where(limit => limit.Value.GetInt64() < 1)
            .Select(limit => $"The limit \"{limit.Name}\" is {limit.Value}, but must be at least 1.")
            .FirstOrDefault();

        static bool IsSafe(string issuer) =>
            Uri.TryCreate(issuer, UriKind.Absolute, out var page) && (page.Scheme == "https" || page.IsLoopback);
    }
}
