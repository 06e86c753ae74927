using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>The pieces that a profile, its short form and its editor share.</summary>
public static class ProfilePieces
{
    public static Gender GenderOf(string stored) => stored.Trim() switch
    {
        "" or nameof(Gender.None) => Gender.None,
        nameof(Gender.Male) => Gender.Male,
        _ => Gender.Female,
    };

    extension(Ui ui)
    {
        public Choice ChoiceOf(Gender gender) => new(ui.Texts[$"Gender/{gender}"], $"people/Gender{gender}");

        /// <summary>Returns the choice for a zodiac sign. An undefined number counts as no sign.</summary>
        public Choice ChoiceOf(ZodiacSign sign) =>
            Enum.IsDefined(sign) ? new(ui.Texts[$"Zodiac/{sign}"], $"people/Zodiac{(int)sign}") : ui.ChoiceOf(ZodiacSign.NotSpecified);
    }

    /// <summary>A team's badge, name and description; without a team, the empty shield.</summary>
    public static Tile TeamCard(this Community community, TeamDetail? team, Action press)
    {
        var ui = community.Ui;
        var disc = team is null ? null : ui.Picture("ui/ButtonRound", 104);
        if (disc is not null)
        {
            var rightArrow = disc.Add(ui.Picture("ui/Down", 60));
            rightArrow.Anchor = new(0.5f, 0.46f);
            rightArrow.Turn = 90;
        }
        var words = new Column(Gap.None, ui.OneLine(team is null ? ui.Texts["No Team"] : team.TeamName, TypeSize.Large - 4),
            team is null ? null : ui.OneLine(team.TeamDESC, TypeSize.Tiny + 4, Ink.Caramel))
        {
            FillsWidth = true,
            Align = Align.Left,
        };
        return ui.CardButton(press, community.Badge(team, 140), words, disc);
    }
}
