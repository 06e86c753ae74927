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

    public Node Own(float size) => app.Find<TeamsFeature>()?.Community is { } community
        ? new ProfilePictureController(community, size) { IsSolid = false }
        : Of((app.Game.SPrefs.GetInt(DBKeys.AvtarKey, 1), app.Game.SPrefs.GetInt(DBKeys.FrameKey)), size);

    /// <summary>The first avatar is left out: it stands for an account's own picture.</summary>
    public (int Avatar, int Frame) Draw(Dice dice) => (1 + dice.Next(Math.Max(1, Lists.Avatars - 1)), dice.Next(Lists.Frames));

    public Node Of((int Avatar, int Frame) look, float size)
    {
        var face = app.Ui.Picture(Lists.AvtarSpritePic(look.Avatar), size);
        face.Add(app.Ui.Picture(Lists.AvtarFrame(look.Frame), size)).Anchor = new(0.5f);
        return face;
    }
}
