using Dornapel.Game.Home;
using Dornapel.Platform.Art;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds things that lie outside their room, and pictures that don't have the size that the layout gives them.</summary>
internal static class RoomLayoutFaults
{
    /// <summary>A difference in room units that nobody sees.</summary>
    private const float MaxDifference = 1;

    private const string Remedy = "Correct the numbers.";

    public static IEnumerable<string> Find(AreaContent room, Gallery gallery)
    {
        var layout = room.Layout;
        foreach (var fault in FindInPicture("Room", layout.Width, layout.Height)) yield return fault;
        if (!IsInside(layout.Card.X, layout.Card.Y) || !IsInside(layout.DefaultCameraPositionX, 0))
            yield return $"layout.json: the middle of the card or of the view lies outside of the room. {Remedy}";
        foreach (var person in layout.People.Where(person => !IsInside(person.X, person.Y) || !IsInside(person.WaitsAt, 0)))
            yield return $"layout.json: {person.Name} stands outside of the room. {Remedy}";

        foreach (var task in room.AreaTasks)
        {
            var spot = room.SpotOf(task);
            var isWhole = IsInside(spot.X - spot.Width / 2, spot.Y - spot.Height / 2)
                && IsInside(spot.X + spot.Width / 2, spot.Y + spot.Height / 2);
            if (!isWhole) yield return $"layout.json: {spot.ObjectId} juts out of the room. {Remedy}";
            else if (!IsInside(spot.TIcon.X, spot.TIcon.Y) || spot.Thumb is { } thumb && !IsInside(thumb.X, thumb.Y))
                yield return $"layout.json: {spot.ObjectId}: its tIcon or thumb lies outside of the room. {Remedy}";
            // The camera's position is given in hundreds of room units from the middle of the room.
            if (!IsInside(layout.Width / 2 + task.CameraPosition.X * 100, layout.Height / 2 + task.CameraPosition.Y * 100))
                yield return $"tasks.json: task {task.LocalNo}: cameraPosition lies outside of the room. {Remedy}";
            var pictures = spot.NewPictures(task).Concat(spot.OldPicture is { } old ? [old] : []);
            foreach (var fault in pictures.SelectMany(picture => FindInPicture(picture, spot.Width, spot.Height))) yield return fault;
        }

        bool IsInside(float x, float y) =>
            x >= -MaxDifference && x <= layout.Width + MaxDifference && y >= -MaxDifference && y <= layout.Height + MaxDifference;

        IEnumerable<string> FindInPicture(string name, float width, float height)
        {
            var picture = gallery[room.PictureOf(name)];
            if (Math.Abs(picture.Width - width) > MaxDifference || Math.Abs(picture.Height - height) > MaxDifference)
                yield return $"{name}.svg: the page is {picture.Width} x {picture.Height}, but layout.json gives it {width} x {height}. "
                    + "Make both the same.";
        }
    }
}
