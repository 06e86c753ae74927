using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>Small parts that rows of players and teams share.</summary>
public static class PlayerPieces
{
    /// <summary>The size of the picture in a row.</summary>
    public const float PictureSize = 108;

    /// <summary>The number of members and its maximum, such as "27/30".</summary>
    public static string Members(TeamDetail team) => $"{Math.Max(1, team.MemberIds.Count)}/{APIHandler.MaxPlayersCountForTeam}";

    public static string WithoutEmoji(string text) => string.Concat(text.Where(letter => !char.IsSurrogate(letter)));

    /// <summary>Whether a text contains another one, ignoring case. All searches by name use this comparison.</summary>
    public static bool IsSubStringExist(string whole, string part) => whole.Contains(part, StringComparison.OrdinalIgnoreCase);

    extension(Ui ui)
    {
        /// <summary>A number below its caption.</summary>
        public Column Stat(Words caption, Words number, float width = 150) =>
            new(Gap.None, ui.OneLine(caption, TypeSize.Tiny, Ink.Caramel), ui.OneLine(number, TypeSize.Body + 2)) { Width = width };

        /// <summary>A heading that doesn't wrap, for the top of a team's page.</summary>
        public Heading HeadLine(Words words, float size, Colour? ink = null)
        {
            var line = ui.Heading(words, size, on: Theme.Teal);
            line.Wraps = false;
            line.MinFontScale = 0.6f;
            line.Colour = ink ?? Colour.White;
            return line;
        }

        /// <summary>A white text field.</summary>
        public TextField Field(string name, Words hint, float width, int maxLength) =>
            new(ui.Stage, width, hint, maxLength, height: 104, new("people/Field", Ink.Cocoa) { FontSizeShare = 0.41f }) { Name = name };

        /// <summary>
        /// Whether a field has a text that can be sent. If not, a toast says so, the field shakes, and emoji are removed.
        /// </summary>
        public bool RequireSendableText(TextField field)
        {
            var text = field.Text;
            var hasEmoji = text.Any(char.IsSurrogate);
            if (!hasEmoji && !string.IsNullOrWhiteSpace(PlayerText.Clean(text, PlayerText.MaxMessageLength))) return true;

            ui.Toast(hasEmoji ? "Invalid Characters!" : text == "" ? "Please Enter Message!" : "Text/Blank");
            field.Text = WithoutEmoji(text);
            field.Begin().Shake(12, 0.3);
            return false;
        }

        /// <summary>A white word on a coloured pill.</summary>
        public Row Tag(Words words, Colour fill) => new(Gap.None, ui.OneLine(words, TypeSize.Tiny, Colour.White))
        {
            Fill = fill,
            Corner = 24,
            Height = 44,
            Padding = new(Gap.Small + 2, 0),
        };

        /// <summary>The symbol of a player's gender. Null if the player hasn't chosen a gender.</summary>
        public Sprite? GenderMark(LBUserDetail user, float size = 44)
        {
            if (user.Gender.Trim() is "" or "None") return null;
            var mark = ui.Picture("people/GenderMale", size);
            var genders = new ThemeChanger(ui, new("people/GenderMale"), new("people/GenderFemale")) { IconComponent = mark };
            genders.SetTheme(user.Gender == "Male" ? 0 : 1);
            return mark;
        }
    }

    extension(Community community)
    {
        /// <summary>A player's name, with the marks for gender and VIP.</summary>
        public Row NameLine(LBUserDetail user, float size = TypeSize.Body) => new(
            Gap.Tiny, new UserNameTextUI(community, user, size), community.Ui.GenderMark(user, size),
            user.IsVIP ? community.Ui.Picture("people/Vip", size * 1.7f) : null)
        { Height = size * 1.25f };
    }
}
