using System.Buffers;
using System.Net.WebSockets;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Unicode;

namespace Dornapel.Platform.Online;

/// <summary>How calls and replies travel: each is one JSON text in one message of a WebSocket.</summary>
public static class Wire
{
    /// <summary>Where a server takes links. The number changes when old games could no longer understand it.</summary>
    public const string Door = "link/1";

    public const int LargestCall = 512 << 10;

    /// <summary>Of somebody who has not signed in, and so has nothing to store.</summary>
    public const int LargestCallOfStranger = 16 << 10;

    public const int LargestReply = 32 << 20;

    private static readonly JsonSerializerOptions Replies = new(JsonSerializerDefaults.Web)
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    // Shallower than replies, so that no document gets in that its readers could not take.
    private static readonly JsonSerializerOptions Calls = new(Replies) { MaxDepth = 16 };

    public static byte[] Pack(Call call) => JsonSerializer.SerializeToUtf8Bytes(call, Replies);

    public static Parts Pack(Reply reply)
    {
        var parts = new Parts();
        using var writer = new Utf8JsonWriter(parts, new() { Encoder = Replies.Encoder, SkipValidation = true });
        JsonSerializer.Serialize(writer, reply, Replies);
        return parts;
    }

    public static int LargestCallOf(Caller caller) => caller is { Player: null, IsStaff: false } ? LargestCallOfStranger : LargestCall;

    /// <summary>
    /// Null for bytes that are no call. None holds a zero (<see cref="Fields"/>): SQLite's tools take a database with one for damaged.
    /// </summary>
    public static Call? ReadCall(byte[] message) => Unpack<Call>(message, Calls);

    public static Reply? ReadReply(byte[] message) => Unpack<Reply>(message, Replies);

    /// <summary>The next message; null when the other side has closed, or sends more than it may.</summary>
    /// <param name="expect">Hears how much room is taken by a message that has begun and not yet ended.</param>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public static async ValueTask<byte[]?> Receive(
        WebSocket socket, int largest, CancellationToken cancel, Action<int>? expect = null)
    {
        // A quiet link holds no buffer, and waits in a used box: what thousands of links hold that is new, every collection must move.
        var part = await socket.ReceiveAsync(Memory<byte>.Empty, cancel);
        var message = new ArrayBufferWriter<byte>(1024);
        while (!part.EndOfMessage && message.WrittenCount <= largest)
        {
            var room = message.GetMemory(512);
            expect?.Invoke(message.Capacity);
            part = await socket.ReceiveAsync(room, cancel);
            message.Advance(part.Count);
        }
        return part.MessageType == WebSocketMessageType.Close || message.WrittenCount > largest ? null : message.WrittenSpan.ToArray();
    }

    private static T? Unpack<T>(byte[] message, JsonSerializerOptions options) where T : class
    {
        try
        {
            if (!Utf8.IsValid(message)) return null;
            // Half a character would pass unnoticed inside a document, and throw wherever that is read.
            for (var json = new Utf8JsonReader(message); json.Read();)
                if (json.ValueIsEscaped && json.GetString()!.Contains('\0') && options == Calls) return null;
            return JsonSerializer.Deserialize<T>(message, options);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidOperationException)
        {
            return null;
        }
    }
}
