/*
 * Starts the play command once for each level to save its picture in a temporary folder, then
 * draws the board of each picture, with its number below, into one grid. Drawing needs all the
 * pictures, and begins only when the parallel loop has returned.
 */
#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:package SkiaSharp.NativeAssets.macOS
#:package SkiaSharp.NativeAssets.Win32
// Draws docs/campaign.jpg: all boards at a glance. Run it in the project's folder: dotnet run tools/campaign.cs
using System.Diagnostics;
using SkiaSharp;

const int Columns = 10;
const int Cell = 140;
const int Caption = 20;
// The board's place in a picture of a level, which is 540 pixels wide.
var board = new SKRect(0, 210, 540, 750);
var levels = Enumerable.Range(1, 100).ToArray();
var folder = Directory.CreateTempSubdirectory("campaign").FullName;
Parallel.ForEach(levels, new() { MaxDegreeOfParallelism = 4 }, level =>
{
    var play = OperatingSystem.IsWindows() ? "play.cmd" : "./play";
    using var shot = Process.Start(play, ["shot", FileOf(level), "--level", $"{level}"]);
    shot.WaitForExit();
});

// 100 levels make 10 rows, so 1400 by 1600 pixels. The division drops remainders: keep the number
// of levels a multiple of Columns.
using var sheet = new SKBitmap(Columns * Cell, levels.Length / Columns * (Cell + Caption));
using var canvas = new SKCanvas(sheet);
using var letters = new SKFont(SKTypeface.FromFile("assets/font/Sugar-Bold.ttf"), 15);
using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
canvas.Clear(SKColors.White);
foreach (var level in levels)
{
    // Level 23 gives 22, so row 2 and column 2, with its corner at 280, 320.
    var (row, column) = Math.DivRem(level - 1, Columns);
    var place = SKRect.Create(column * Cell, row * (Cell + Caption), Cell, Cell);
    using var picture = SKImage.FromEncodedData(FileOf(level));
    // Leaves a gap of two pixels between neighbouring boards.
    place.Inflate(-1, -1);
    canvas.DrawImage(picture, board, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    canvas.DrawText($"{level}", place.MidX, place.Bottom + 15, SKTextAlign.Center, letters, ink);
}
using var file = File.Create("docs/campaign.jpg");
sheet.Encode(file, SKEncodedImageFormat.Jpeg, 88);
Directory.Delete(folder, recursive: true);

string FileOf(int level) => Path.Combine(folder, $"{level}.png");
