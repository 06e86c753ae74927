using System.Security;
using Dornapel.Platform.Logging;
using Tmds.DBus.Protocol;

namespace Dornapel.Platform.Outside;

/// <summary>Shows notifications on Linux desktops, over the session bus. Without a bus, none are shown.</summary>
/// <param name="address">The address of the bus. Null if there is none.</param>
public sealed class BusNotices(string program, string? address, Log log) : INotices, IDisposable
{
    private const string Service = "org.freedesktop.Notifications";
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(3);

    private readonly Dictionary<int, uint> shown = [];
    private DBusConnection? bus;
    private Task<bool> last = Task.FromResult(true);

    public static string? SessionBus => OperatingSystem.IsLinux() ? DBusAddress.Session : null;

    // Any answer shows that the desktop has notifications.
    public Task<bool> AreShown() => InTurn(connection => connection.CallMethodAsync(Call(connection, "GetCapabilities")));

    public void Show(DesktopNotice notice) => InTurn(async connection =>
    {
        var message = NotifyMessage(connection, notice);
        shown[notice.Id] = await connection.CallMethodAsync(message, (answer, _) => answer.GetBodyReader().ReadUInt32());
    });

    public void Withdraw(int id) => InTurn(connection =>
    {
        var wasShown = shown.Remove(id, out var number);
        return wasShown ? connection.CallMethodAsync(Call(connection, "CloseNotification", number)) : Task.CompletedTask;
    });

    public void Dispose() => bus?.Dispose();

    // Calls are made one after another, so that a notification is there before it is replaced or withdrawn.
    private Task<bool> InTurn(Func<DBusConnection, Task> call)
    {
        var before = last;
        last = Task.Run(async () =>
        {
            await before;
            if (address is null) return false;
            try
            {
                bus ??= new(address);
                await bus.ConnectAsync().AsTask().WaitAsync(Timeout);
                await call(bus).WaitAsync(Timeout);
                return true;
            }
            catch (Exception e)
            {
                log.Info($"The desktop shows no notices: {e.Message}");
                bus?.Dispose();
                bus = null;
                return false;
            }
        });
        return last;
    }

    private static MessageBuffer Call(DBusConnection connection, string method, uint? number = null)
    {
        using var writer = connection.GetMessageWriter();
        // "u" stands for an unsigned number.
        var argumentTypes = number is null ? null : "u";
        writer.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, method, argumentTypes);
        if (number is { } given) writer.WriteUInt32(given);
        return writer.CreateMessage();
    }

    private MessageBuffer NotifyMessage(DBusConnection connection, DesktopNotice notice)
    {
        // The types of the arguments that are written below.
        const string argumentTypes = "susssasa{sv}i";
        const int usualDuration = -1;
        string[] noButtons = [];
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, "Notify", argumentTypes);
        writer.WriteString(program);
        var replacedNumber = shown.GetValueOrDefault(notice.Id);
        writer.WriteUInt32(replacedNumber);
        writer.WriteString(notice.Icon);
        writer.WriteString(notice.Title);
        // The desktop interprets markup in the text.
        writer.WriteString(SecurityElement.Escape(notice.Text));
        writer.WriteArray(noButtons);
        var urgency = VariantValue.Byte(notice.IsQuiet ? (byte)0 : (byte)1);
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["urgency"] = urgency });
        writer.WriteInt32(usualDuration);
        return writer.CreateMessage();
    }
}
