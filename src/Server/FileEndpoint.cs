using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.FileProviders;

namespace Dornapel.Server;

/// <summary>
/// Serves the files of a folder, and nothing outside it. Each piece is read when the last has been sent, so that a large file takes little
/// memory on a slow connection, and no more work after a disconnect.
/// </summary>
internal sealed class FileEndpoint(string folder)
{
    public const string Route = "/files";

    private readonly PhysicalFileProvider files = new(folder);

    public async Task Send(HttpContext http)
    {
        var file = files.GetFileInfo(http.Request.Path.Value![Route.Length..]);
        if (!file.Exists)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        using var content = File.OpenHandle(file.PhysicalPath!);
        var length = RandomAccess.GetLength(content);
        http.Response.ContentLength = length;
        var body = http.Response.BodyWriter;
        var sent = 0L;
        while (sent < length)
        {
            var count = RandomAccess.Read(content, body.GetSpan(), sent);
            body.Advance(count);
            sent += count;
            var wasCutShort = count == 0;
            if (wasCutShort) return;
            var flushed = await body.FlushAsync(http.RequestAborted);
            if (flushed.IsCompleted) return;
        }
    }
}
