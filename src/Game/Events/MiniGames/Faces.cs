using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The framed pictures of the player and of made-up players.</summary>
public sealed class Faces(GameApp app)
{
    public TeamModuleScriptable Lists => field ??= app.Game.Figures.Read<TeamModuleScriptable>() ?? TeamModuleScriptable.Bare;

    private int OwnAvatar => app.Game.SPrefs.GetInt(DBKeys.AvtarKey, 1);

    public Node Own(float size) => app.Find<TeamsFeature>()?.Community is { } community
        ? new ProfilePictureController(community, size) { IsSolid = false }
        : Of((OwnAvatar, app.Game.SPrefs.GetInt(DBKeys.FrameKey)), size);

    /// <summary>
    /// Chooses a random frame, and an avatar that suits a made-up name: if possible, neither a taken one nor the player's.
    /// </summary>
    public (int Avatar, int Frame) PickRandom(Dice dice, string name = "", IEnumerable<int>? taken = null)
    {
        var suiting = Lists.FacesOf(name);
        var free = suiting.Except([OwnAvatar, .. taken ?? []]).ToList();
        return (dice.Pick(free.Count > 0 ? free : suiting), dice.Next(Lists.Frames));
    }

    /// <summary>
    /// Returns an avatar for a rival. A number beyond the last avatar starts again at the first. The player's own avatar is left out, and
    /// so is avatar 0, which stands for a missing picture.
    /// </summary>
    public int RivalAvatar(int number)
    {
        var others = Enumerable.Range(0, Lists.Avatars).Except([0, OwnAvatar]).DefaultIfEmpty().ToList();
        return others[number % others.Count];
    }

    public Node Of((int Avatar, int Frame) look, float size)
    {
        var face = app.Ui.Picture(Lists.AvtarSpritePic(look.Avatar), size);
        face.Add(app.Ui.Picture(Lists.AvtarFrame(look.Frame), size)).Anchor = new(0.5f);
        return face;
    }
}
