using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The framed pictures of the player and of made-up others.</summary>
public sealed class Faces(GameApp app)
{
    public TeamModuleScriptable Lists => field ??= app.Game.Figures.Read<TeamModuleScriptable>() ?? TeamModuleScriptable.Bare;

    private int OwnAvatar => app.Game.SPrefs.GetInt(DBKeys.AvtarKey, 1);

    public Node Own(float size) => app.Find<TeamsFeature>()?.Community is { } community
        ? new ProfilePictureController(community, size) { IsSolid = false }
        : Of((OwnAvatar, app.Game.SPrefs.GetInt(DBKeys.FrameKey)), size);

    public (int Avatar, int Frame) Draw(Dice dice, IEnumerable<int>? taken = null) =>
        (Stranger(dice.Next(1000), taken), dice.Next(Lists.Frames));

    /// <summary>Goes round all avatars but the taken ones, the player's, and the first, which stands for an account's picture.</summary>
    public int Stranger(int number, IEnumerable<int>? taken = null)
    {
        var others = Enumerable.Range(0, Lists.Avatars).Except([0, OwnAvatar, .. taken ?? []]).DefaultIfEmpty().ToList();
        return others[number % others.Count];
    }

    public Node Of((int Avatar, int Frame) look, float size)
    {
        var face = app.Ui.Picture(Lists.AvtarSpritePic(look.Avatar), size);
        face.Add(app.Ui.Picture(Lists.AvtarFrame(look.Frame), size)).Anchor = new(0.5f);
        return face;
    }
}
