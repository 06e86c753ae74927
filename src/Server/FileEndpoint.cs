using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.FileProviders;

namespace Dornapel.Server;

/// <summary>
/// Serves the files of a folder, and nothing outside it. A file is read piece by piece, and only as fast as it is sent. So a large file
/// takes little memory on a slow connection, and no more work after a disconnect.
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
            var hasFileShrunk = count == 0;
            if (hasFileShrunk) return;
            var flushed = await body.FlushAsync(http.RequestAborted);
            var isDisconnected = flushed.IsCompleted;
            if (isDisconnected) return;
        }
    }
}
