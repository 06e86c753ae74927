using Npgsql;

namespace Dornapel.Server;

/// <summary>
/// The address of a PostgreSQL database: postgres://NAME:PASSWORD@HOST:PORT/DATABASE, or "Host=…;Database=…", which is the driver's own
/// form. If it isn't understood, the error message repeats no part of it, because any part may belong to the password.
/// </summary>
public static class PostgresAddress
{
    private const string Form = "The address of the database is not understood. It has the form "
        + "postgres://NAME:PASSWORD@HOST:PORT/DATABASE, where PORT may be left out, and ?sslmode=require may follow. "
        + "In the name and the password, write %40 for @, %3A for :, %2F for /, %3F for ?, %23 for # and %25 for %.";

    /// <summary>Settings that the driver knows by another name.</summary>
    private static readonly Dictionary<string, string> Names = new()
    {
        ["application_name"] = "Application Name",
        ["channel_binding"] = "Channel Binding",
        ["connect_timeout"] = "Timeout",
        ["sslcert"] = "SSL Certificate",
        ["sslrootcert"] = "Root Certificate",
        ["target_session_attrs"] = "Target Session Attributes",
    };

    /// <exception cref="FormatException">Explains the correct form.</exception>
    public static NpgsqlConnectionStringBuilder Parse(string text)
    {
        try
        {
            var settings = text.Contains("://") ? ParseUri(text) : new(text);
            if (!string.IsNullOrEmpty(settings.Host))
            {
                // The driver chooses between several hosts, but refuses this setting for a single one.
                if (!settings.Host.Contains(',')) settings.Remove("Target Session Attributes");
                return settings;
            }
        }
        catch (Exception e) when (e is ArgumentException or FormatException)
        {
            // The driver's message may contain a part of the password.
        }
        throw new FormatException(Form);
    }

    /// <summary>Returns the driver's form of an address, for messages.</summary>
    public static string WithoutPassword(NpgsqlConnectionStringBuilder address)
    {
        var shown = new NpgsqlConnectionStringBuilder(address.ConnectionString);
        shown.Remove(nameof(shown.Password));
        shown.Remove("SSL Password");
        return shown.ConnectionString;
    }

    private static NpgsqlConnectionStringBuilder ParseUri(string text)
    {
        var uri = new Uri(text.Trim());
        var hasUser = uri.UserInfo != "";
        // An unescaped "/" or "?" in the password hides the user from Uri, but leaves the "@" in the text.
        var expectedAts = hasUser ? 1 : 0;
        if (uri.Scheme is not ("postgres" or "postgresql") || text.Count(c => c == '@') != expectedAts)
            throw new FormatException();

        var settings = new NpgsqlConnectionStringBuilder { Host = uri.IdnHost };
        if (uri.Port > 0) settings.Port = uri.Port;
        if (uri.AbsolutePath.Length > 1) settings.Database = Uri.UnescapeDataString(uri.AbsolutePath[1..]);
        var user = uri.UserInfo.Split(':', 2);
        if (hasUser) settings.Username = Uri.UnescapeDataString(user[0]);
        if (user.Length > 1) settings.Password = Uri.UnescapeDataString(user[1]);
        foreach (var setting in uri.Query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = setting.Split('=', 2);
            var name = Names.GetValueOrDefault(parts[0], parts[0]);
            var value = Uri.UnescapeDataString(parts[^1]);
            // The driver writes "verify-full" as one word.
            settings[name] = name == "sslmode" ? value.Replace("-", "") : value;
        }
        return settings;
    }
}
