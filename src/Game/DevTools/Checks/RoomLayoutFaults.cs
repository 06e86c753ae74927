/*
 * Compares a room's layout with the size of the room and with the proportions of its pictures.
 * Find goes from the room's own picture to its people and then to the spot of each task, and the
 * local FindInPicture tests each picture against the size that the layout gives it. Positions in
 * the layout are centres, so Around turns them into rectangles before they are compared. The
 * faults carry only short file names, and RoomsCheck adds the room's folder.
 */
using System.Drawing;
using Dornapel.Game.Home;
using Dornapel.Platform.Art;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds things in a room that nobody can see, and pictures that the room squashes.</summary>
internal static class RoomLayoutFaults
{
    /// <summary>A difference between the scales in width and height that nobody sees.</summary>
    internal const float MaxDistortion = 0.02f;

    /// <summary>Somebody whose feet are further than half of this from the room can't be seen.</summary>
    private const float SizeOfPerson = 1000;

    private const string Remedy = "Correct the numbers.";

    public static IEnumerable<string> Find(AreaContent room, Gallery gallery)
    {
        var layout = room.Layout;
        var wholeRoom = new RectangleF(0, 0, layout.Width, layout.Height);
        foreach (var fault in FindInPicture("Room", layout.Width, layout.Height)) yield return fault;
        foreach (var person in layout.People)
        {
            // Edges that only touch don't intersect. Beside the left wall, somebody at X = -499
            // still reaches into the room, and at X = -500 is reported.
            if (!Around(person.X, person.Y, SizeOfPerson, SizeOfPerson).IntersectsWith(wholeRoom))
                yield return $"layout.json: {person.Name} stands outside of the room. {Remedy}";
        }

        foreach (var task in room.AreaTasks)
        {
            var spot = room.SpotOf(task);
            // The thumb is compared with this rectangle, and only if the spot itself is in the
            // room, so a misplaced spot isn't reported twice.
            var thing = Around(spot.X, spot.Y, spot.Width, spot.Height);
            if (!thing.IntersectsWith(wholeRoom)) yield return $"layout.json: {spot.ObjectId} lies outside of the room. {Remedy}";
            else if (spot.Thumb is { } thumb && !Around(thumb.X, thumb.Y, thumb.Side, thumb.Side).IntersectsWith(thing))
                yield return $"layout.json: {spot.ObjectId}: its thumb shows an empty place. {Remedy}";
            var pictures = spot.NewPictures(task).Concat(spot.OldPicture is { } old ? [old] : []);
            foreach (var fault in pictures.SelectMany(picture => FindInPicture(picture, spot.Width, spot.Height))) yield return fault;
        }

        IEnumerable<string> FindInPicture(string name, float width, float height)
        {
            var picture = gallery[room.PictureOf(name)];
            // PicturesCheck reports pictures that can't be read.
            if (!gallery.Has(picture.Name)) yield break;
            // Equal scales give a ratio of 1. A page of 206 x 100 shown at 100 x 50 gives 2.06 / 2
            // - 1 = 0.03, which is too much.
            var isSquashed = Math.Abs(picture.Width / width / (picture.Height / height) - 1) > MaxDistortion;
            if (isSquashed && gallery.IsVisible(picture))
                yield return $"{name}.svg: the page is {picture.Width} x {picture.Height}, but layout.json gives it {width} x {height}, "
                    + "which squashes the picture. Give both the same proportions.";
        }
    }

    private static RectangleF Around(float x, float y, float width, float height) => new(x - width / 2, y - height / 2, width, height);
}
