using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The middle of a room as a still picture, for a card or a photo.</summary>
public sealed class AreaPicture : Node
{
    public AreaDecorationObjectsManager Room { get; }

    /// <param name="record">If null, no task is done.</param>
    /// <param name="finished">Whether every task counts as done, whatever the record says.</param>
    public AreaPicture(Ui ui, AreaContent content, Vector2 size, AreaSaveData? record, bool finished = false, bool hasPeople = false)
    {
        var crop = content.Layout.Card;
        Size = size;
        HidesOverflow = true;
        IsStill = true;
        var unitToFillWidth = size.X / crop.Side;
        var unitToFillHeight = size.Y / content.Layout.Height;
        Room = Add(new AreaDecorationObjectsManager(ui.Stage, content, unit: Math.Max(unitToFillWidth, unitToFillHeight)));
        Room.InitializeObjectStates(record, finished);
        Room.CharacterDecorationObject.IsVisible = hasPeople;

        // With people, the picture ends a little below their feet. In a room's layout, y points up.
        var lowestFeet = content.Layout.People.Select(person => person.Y).DefaultIfEmpty().Min();
        var middleY = hasPeople ? lowestFeet - 80 + size.Y / Room.Unit / 2 : crop.Y;
        var wantedPlace = size / 2 - Room.PlaceOf(new(crop.X, middleY));
        // The room must cover the whole picture.
        Room.Place = Vector2.Clamp(wantedPlace, Vector2.Min(size - Room.Size, default), default);
    }
}
