using System.Text.Json.Serialization;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>A member of the team and their points in an event, as the player last saw them.</summary>
public sealed record TeamTournamentUser
{
    public string UserID { get; init; } = "";
    public string DisplayName { get; init; } = "";
    public int Avtar { get; init; }
    public int Frame { get; init; }
    public int StartScore { get; init; }
    public int ReachScore { get; set; }

    /// <summary>The rank, from 0 in the league and from 1 in the other events.</summary>
    public int Rank { get; set; }

    [JsonIgnore]
    public int Gain => Math.Max(0, ReachScore - StartScore);

    public static TeamTournamentUser Of(LBUserDetail user, int points) => new()
    {
        UserID = user.ID,
        DisplayName = user.DisplayName,
        Avtar = user.AvtarPic,
        Frame = user.AvtarFrame,
        ReachScore = points,
    };

    /// <summary>Returns the member's record, or a new one with the data stored here.</summary>
    public LBUserDetail UserIn(SocialData social) =>
        social.AllUsers.GetUserDetail(UserID) ?? new() { ID = UserID, DisplayName = DisplayName, AvtarPic = Avtar, AvtarFrame = Frame };
}
