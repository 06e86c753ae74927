using System.Security;
using Dornapel.Platform.Logging;
using Tmds.DBus.Protocol;

namespace Dornapel.Platform.Outside;

/// <summary>Shows notifications on Linux desktops, over the session bus. Without a bus, none are shown.</summary>
/// <param name="address">The address of the bus. Null if there is none.</param>
public sealed class BusNotices(string program, string? address, Log log) : INotices, IDisposable
{
    private const string Service = "org.freedesktop.Notifications";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private readonly Dictionary<int, uint> shown = [];
    private DBusConnection? bus;
    private Task<bool> last = Task.FromResult(true);

    public static string? SessionBus => OperatingSystem.IsLinux() ? DBusAddress.Session : null;

    public Task<bool> AreShown() => InTurn(line => line.CallMethodAsync(Call(line, "GetCapabilities")));

    public void Show(DesktopNotice notice) => InTurn(async line =>
        shown[notice.Id] = await line.CallMethodAsync(Notify(line, notice), (answer, _) => answer.GetBodyReader().ReadUInt32()));

    public void Withdraw(int id) => InTurn(line =>
        shown.Remove(id, out var number) ? line.CallMethodAsync(Call(line, "CloseNotification", number)) : Task.CompletedTask);

    public void Dispose() => bus?.Dispose();

    // One call after another, so that a notification is there before it is replaced or withdrawn.
    private Task<bool> InTurn(Func<DBusConnection, Task> ask)
    {
        var before = last;
        return last = Task.Run(async () =>
        {
            await before;
            if (address is null) return false;
            try
            {
                bus ??= new(address);
                await bus.ConnectAsync().AsTask().WaitAsync(Patience);
                await ask(bus).WaitAsync(Patience);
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
    }

    private static MessageBuffer Call(DBusConnection line, string method, uint? number = null)
    {
        using var writer = line.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, method, number is null ? null : "u");
        if (number is { } given) writer.WriteUInt32(given);
        return writer.CreateMessage();
    }

    private MessageBuffer Notify(DBusConnection line, DesktopNotice notice)
    {
        const int asLongAsUsual = -1;
        using var writer = line.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, "/org/freedesktop/Notifications", Service, "Notify", "susssasa{sv}i");
        writer.WriteString(program);
        writer.WriteUInt32(shown.GetValueOrDefault(notice.Id));
        writer.WriteString(notice.Icon);
        writer.WriteString(notice.Title);
        // The desktop interprets markup in the text.
        writer.WriteString(SecurityElement.Escape(notice.Text));
        writer.WriteArray(Array.Empty<string>());
        var urgency = VariantValue.Byte(notice.IsQuiet ? (byte)0 : (byte)1);
        writer.WriteDictionary(new Dictionary<string, VariantValue> { ["urgency"] = urgency });
        writer.WriteInt32(asLongAsUsual);
        return writer.CreateMessage();
    }
}
