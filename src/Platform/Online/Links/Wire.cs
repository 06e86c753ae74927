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

    public static byte[] Pack(Reply reply) => JsonSerializer.SerializeToUtf8Bytes(reply, Replies);

    /// <summary>Null for bytes that are no call.</summary>
    public static Call? ReadCall(byte[] message) => Unpack<Call>(message, Calls);

    public static Reply? ReadReply(byte[] message) => Unpack<Reply>(message, Replies);

    /// <summary>The next message; null when the other side has closed, or sends more than it may.</summary>
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public static async ValueTask<byte[]?> Receive(WebSocket socket, int largest, CancellationToken cancel)
    {
        // A quiet link holds no buffer, and waits in a used box: what thousands of links hold that is new, every collection must move.
        var part = await socket.ReceiveAsync(Memory<byte>.Empty, cancel);
        var message = new ArrayBufferWriter<byte>(1024);
        while (!part.EndOfMessage && message.WrittenCount <= largest)
        {
            part = await socket.ReceiveAsync(message.GetMemory(512), cancel);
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
                if (json.ValueIsEscaped) json.GetString();
            return JsonSerializer.Deserialize<T>(message, options);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or InvalidOperationException)
        {
            return null;
        }
    }
}
