/*
 * Finds the current room in the fields of a save, and shows its picture and name once the content
 * has been read. Until then, or if there is no content, only the plain background is visible.
 */
using System.Numerics;
using System.Text.Json;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Online;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The current room of a save, as the player has furnished it, and the room's name.</summary>
public sealed class SavedRoom : Node
{
    public SavedRoom(Ui ui, InitializerManager areas, Fields save, Vector2 size)
    {
        Size = size;
        var background = new Row(Gap.None) { Size = size, Pivot = TopLeft, Fill = Colour.Of("#bfe6e0") };
        Add(background);
        var (area, record) = Read(save);
        areas.AreaManager.Read(area, content =>
        {
            // The content may arrive after this node's life has ended, and then nothing may be
            // added.
            if (content is null || Life.HasEnded) return;
            Add(new AreaPicture(ui, content, size, record, hasPeople: true) { Pivot = TopLeft });
            var name = ui.Heading(ui.Texts.NameOf(content.Layout.Name), TypeSize.Tiny);
            Add(new Row(Gap.None, name) { Size = new(size.X, 64), Y = size.Y - 64, Pivot = TopLeft });
        });
    }

    private static (AreaId, AreaSaveData?) Read(Fields save)
    {
        // The mode is stored as the enum's number in text. A missing or different value means
        // Character.
        var isPets = save.GetValueOrDefault(DBKeys.DecorationCurrentMode) as string == $"{(int)CharType.Pet}";
        var mode = isPets ? CharType.Pet : CharType.Character;
        try
        {
            if (save.GetValueOrDefault(DecorationSaveSystem.KeyOf(mode)) is string { Length: > 0 } text)
            {
                var rooms = DecorationSaveData.FromJson(text);
                // A room without an entry gives a null record, like the fallback below.
                return (new(mode, rooms.CurrentAreaId), rooms.Areas.GetValueOrDefault(rooms.CurrentAreaId));
            }
        }
        catch (JsonException)
        {
            // An unreadable save is shown as the first room, with no task done.
        }
        return (new(mode, 1), null);
    }
}
