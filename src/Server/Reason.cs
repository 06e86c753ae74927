using System.Data.Common;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;

namespace Dornapel.Server;

/// <summary>Says why something has failed. Libraries often wrap the reason in exceptions that only say what has failed.</summary>
internal static class Reason
{
    public static string Of(Exception e)
    {
        var chain = ChainOf(e).ToList();
        if (chain.Any(each => each is TimeoutException)) return "There was no answer in time.";
        if (chain.OfType<SocketException>().FirstOrDefault() is { } socket) return Of(socket, e);
        if (chain.OfType<AuthenticationException>().FirstOrDefault() is { } authentication) return Of(authentication);
        return e is DbException or HttpRequestException ? chain[^1].Message : e.Message;
    }

    private static string Of(SocketException socket, Exception outer) => socket.SocketErrorCode switch
    {
        SocketError.AddressAlreadyInUse => "Another program, perhaps another server, already uses this port.",
        SocketError.HostNotFound => "There is no computer of this name.",
        // These two also mean that the file through which a database is reached is closed to this user, or missing. The database's driver
        // then wraps them.
        SocketError.AccessDenied when socket == outer => "This user may not use this port. Choose one from 1024 on.",
        SocketError.AddressNotAvailable when socket == outer =>
            "This computer doesn't have this address. 0.0.0.0 stands for all that it has, and [::] for those of IPv6 too.",
        SocketError.AddressNotAvailable => outer.Message,
        _ => socket.Message,
    };

    // The database's driver checks certificates by a callback, and the message says no more than that.
    private static string Of(AuthenticationException e) => e.Message.Contains(nameof(RemoteCertificateValidationCallback))
        ? "Its certificate has expired, is for another host, or comes from an authority that this computer doesn't trust. "
            + "sslrootcert=FILE adds an authority."
        : ChainOf(e).Last().Message;

    private static IEnumerable<Exception> ChainOf(Exception? e)
    {
        for (; e is not null; e = e.InnerException) yield return e;
    }
}
