using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.FileProviders;

namespace Dornapel.Server;

/// <summary>
/// Hands out the files of a folder, and nothing beside it. Each piece is read when the last has left, so that a large file costs
/// little room for who reads slowly, and no more work for who has gone.
/// </summary>
internal sealed class Handout(string folder)
{
    public const string Door = "/files";

    private readonly PhysicalFileProvider files = new(folder);

    public async Task Send(HttpContext http)
    {
        var file = files.GetFileInfo(http.Request.Path.Value![Door.Length..]);
        if (!file.Exists)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        using var content = File.OpenHandle(file.PhysicalPath!);
        var length = RandomAccess.GetLength(content);
        http.Response.ContentLength = length;
        var body = http.Response.BodyWriter;
        for (long sent = 0; sent < length;)
        {
            var count = RandomAccess.Read(content, body.GetSpan(), sent);
            body.Advance(count);
            sent += count;
            if (count == 0 || (await body.FlushAsync(http.RequestAborted)).IsCompleted) return;
        }
    }
}
