using System.Buffers;
using System.Net.WebSockets;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Unicode;

namespace Dornapel.Platform.Online;

/// <summary>Converts calls and replies to messages: each is one JSON text in one message of a WebSocket.</summary>
public static class Wire
{
    /// <summary>The path of a server's WebSocket. The number changes when older games could no longer understand the messages.</summary>
    public const string SocketPath = "link/1";

    public const int MaxCallBytes = 512 << 10;

    /// <summary>The maximum size of a call from somebody who has not signed in, and so has nothing to store.</summary>
    public const int MaxStrangerCallBytes = 16 << 10;

    public const int MaxReplyBytes = 32 << 20;

    private static readonly JsonSerializerOptions Format = new(JsonSerializerDefaults.Web)
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    // The nesting limit is lower for calls than for replies, so that nobody can store a document that readers would reject.
    private static readonly JsonSerializerOptions ReceivedCallFormat = new(Format) { MaxDepth = 16 };

    public static byte[] Pack(Call call) => JsonSerializer.SerializeToUtf8Bytes(call, Format);

    public static ChunkedBuffer Pack(Reply reply)
    {
        var buffer = new ChunkedBuffer();
        using var writer = new Utf8JsonWriter(buffer, new() { Encoder = Format.Encoder, SkipValidation = true });
        JsonSerializer.Serialize(writer, reply, Format);
        return buffer;
    }

    public static int MaxCallBytesOf(Caller caller) => caller is { Player: null, IsStaff: false } ? MaxStrangerCallBytes : MaxCallBytes;

    /// <summary>
    /// Returns null for bytes that are not a call. A call can't contain the character \0, because SQLite's tools would think that the
    /// database is damaged. <see cref="Fields"/> removes the character from texts.
    /// </summary>
    public static Call? ReadCall(byte[] message) => Unpack<Call>(message, ReceivedCallFormat);

    public static Reply? ReadReply(byte[] message) => Unpack<Reply>(message, Format);

    /// <summary>Returns the next message; null when the other side has closed the connection, or has sent more than it may.</summary>
    /// <param name="expect">Called with the buffer's size before each part of a message is read.</param>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public static async ValueTask<byte[]?> Receive(
        WebSocket socket, int maxBytes, CancellationToken cancel, Action<int>? expect = null)
    {
        // Thousands of idle connections may wait here. So they wait without a buffer, and the attribute above reuses their tasks: new ones
        // would slow down each garbage collection.
        var part = await socket.ReceiveAsync(Memory<byte>.Empty, cancel);
        var message = new ArrayBufferWriter<byte>(1024);
        while (!part.EndOfMessage && message.WrittenCount <= maxBytes)
        {
            var space = message.GetMemory(512);
            expect?.Invoke(message.Capacity);
            part = await socket.ReceiveAsync(space, cancel);
            message.Advance(part.Count);
        }
        return part.MessageType == WebSocketMessageType.Close || message.WrittenCount > maxBytes ? null : message.WrittenSpan.ToArray();
    }

    private static T? Unpack<T>(byte[] message, JsonSerializerOptions options) where T : class
    {
        try
        {
            var isCall = options == ReceivedCallFormat;
            if (!Utf8.IsValid(message)) return null;
            var json = new Utf8JsonReader(message);
            while (json.Read())
            {
                // Only an escaped text can contain \0 or half a surrogate pair.
                if (!json.ValueIsEscaped) continue;
                // Throws for half a surrogate pair, which would otherwise throw wherever the document is read.
                var text = json.GetString()!;
                if (isCall && text.Contains('\0')) return null;
            }
            return JsonSerializer.Deserialize<T>(message, options);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidOperationException)
        {
            return null;
        }
    }
}
