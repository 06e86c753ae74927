/*
 * Shows a player's team, statistics and small facts, and rebuilds them whenever the text from
 * State changes. Playmates.Follow drives this: it calls the building callback once in the
 * constructor and later after a change. The callback makes new nodes each time and puts them in
 * with Refill. The first build animates the numbers, and hasCounted keeps later builds from doing
 * so.
 */
using Dornapel.Game.App;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>The part of a profile below its head: the team, four numbers that count up, and four small facts.</summary>
public sealed class ProfileFacts : Column
{
    /// <summary>The month that is shown if a player's record doesn't say when they joined.</summary>
    private const string FirstMonth = "06/2023";

    private readonly Ui ui;

    /// <summary>Whether the numbers have counted up. Later changes are shown at once.</summary>
    private bool hasCounted;

    public ProfileFacts(Playmates playmates, LBUserDetail user, Action openTeam) : base(Gap.Medium)
    {
        // Must be set before Follow, which runs the callback at once, and the callback uses it.
        ui = playmates.Ui;
        FillsWidth = true;
        FillsHeight = true;
        Padding = new(Gap.Tiny, 0);
        var teams = playmates.Social.AllTeams;
        var isMe = user.ID == playmates.Social.PlayerId;
        playmates.Follow(this, State, () =>
        {
            // Other players' profiles need room for the buttons below.
            var height = isMe ? 270 : 218;
            // Only an empty date is replaced by FirstMonth.
            var joinDateTxt = user.UserJoinDate == "" ? FirstMonth : user.UserJoinDate;
            var winStreakTxt = Statistic("WinStreak", "people/Streak", user.WinStreak, height);
            var AreasCompleted = Statistic("Areas", "ui/Map", user.AreaCompleted, height);
            var HeartSendTxt = Statistic("LivesSent", "people/LifeSent", user.Help, height);
            var HeartRecived = Statistic("LivesReceived", "people/LifeReceived", user.Request, height);
            var statistics = ui.Well(Theme.Orange,
                ui.Heading(ui.Texts["Profile/Statistics"], TypeSize.Body + 4, Theme.Orange),
                Pair(winStreakTxt, AreasCompleted),
                Pair(HeartSendTxt, HeartRecived));
            statistics.FillsHeight = false;
            statistics.Padding = new(Gap.Small + 4, Gap.Medium - 4);
            // Set after the four calls of Statistic, because each of them reads it. Set any
            // earlier, some numbers would appear without counting up.
            hasCounted = true;

            var countryTxt = Fact("Country", new(ui.Texts.NameOfCountry(user.Country), "people/Country"));
            var GenderIconBig = Fact("Gender", ui.ChoiceOf(ProfilePieces.GenderOf(user.Gender)));
            var zodiacSignIcon = Fact("Zodiac", ui.ChoiceOf((ZodiacSign)user.UserZodiacSign));
            Refill(playmates.Community.TeamCard(teams.GetTeamDetail(user.TeamID), openTeam), statistics,
                new Row(Gap.Small, JoinDate(joinDateTxt), countryTxt, GenderIconBig, zodiacSignIcon));
        });

        string State()
        {
            // The team is looked up anew on each check, so a change of its name, description or
            // icon also rebuilds the card.
            var team = teams.GetTeamDetail(user.TeamID);
            var teamState = team is null ? "" : $"{team.TeamName} {team.TeamDESC} {team.TeamIcon}";
            // Anything that the callback shows must be part of this text. A value left out could
            // change without the profile being rebuilt.
            var state = (user.WinStreak, user.AreaCompleted, user.Help, user.Request, user.UserJoinDate, user.Country, user.Gender,
                user.UserZodiacSign, teamState);
            return state.ToString();
        }

        static Row Pair(Node left, Node right) => new(Gap.Small, left, right) { FillsWidth = true };
    }

    private Row Statistic(string name, string picture, int count, float height)
    {
        // The label starts with the final text. On the first build the animation then overwrites
        // it with count times t: for a count of 40, t = 0.5 shows 20 and t = 1 shows 40. The cast
        // drops fractions, so the steps are whole numbers.
        var number = ui.OneLine(ui.Texts.ToFormat(count), TypeSize.Title);
        if (!hasCounted)
            number.Begin(ui.Stage.Clocks.Real).Change(0.6, t => number.Text = ui.Texts.ToFormat((int)(count * t)), AutoEase.QuadOut);
        // The name is the last part of the text's key, so "Areas" needs an entry "Profile/Areas".
        var caption = ui.OneLine(ui.Texts[$"Profile/{name}"], TypeSize.Tiny + 4, Ink.Caramel);
        var words = new Column(Gap.None, caption, number) { FillsWidth = true };
        return new(Gap.Tiny, ui.Picture(picture, 160), words)
        { Ground = ui.Art["ui/Row"], FillsWidth = true, Height = height, Padding = new(Gap.Medium, 0) };
    }

    private BareButton JoinDate(string joinDateTxt)
    {
        var fact = Fact("Since", new(joinDateTxt, "people/Joined"));
        // The button takes the size of the fact that it wraps, so this fact lines up with the
        // three plain ones.
        var JoinDateTextParent = new BareButton(ui.Art) { Name = "Playing since", Size = fact.Size };
        JoinDateTextParent.Content.Add(fact);
        JoinDateTextParent.Pressed += OnClickJoinDateBtn;
        return JoinDateTextParent;

        // Repeats the date in a bubble at the button, together with its caption.
        void OnClickJoinDateBtn() => ui.Bubble.ShowMessageAt(Words.Join(ui.Texts["Profile/Since"], $" {joinDateTxt}"), JoinDateTextParent);
    }

    /// <summary>
    /// The choice must have an icon, since the null check is suppressed here. The fixed size keeps
    /// the four facts equal, whatever the length of their words.
    /// </summary>
    private Column Fact(string name, Choice shown) => new(
        Gap.Tiny, ui.Picture(shown.Icon!, 130), ui.OneLine(ui.Texts[$"Profile/{name}"], TypeSize.Tiny + 2, Ink.Caramel),
        ValueOf(shown))
    {
        Size = new(246, 296),
        Padding = new(Gap.Tiny, Gap.Small, Gap.Tiny, 0),
        Fill = Colour.Of("#fbe6c8"),
        Border = Colour.Of("#e6bd86"),
        Corner = 28,
    };

    // The names of some countries have long words, or need two lines.
    private Label ValueOf(Choice shown)
    {
        var words = ui.Text(shown.Words, TypeSize.Body - 4);
        // A fixed height, so that one line and two lines take the same room.
        words.Height = 72;
        // Lets a single long word shrink as far as the text as a whole may.
        words.MinWordScale = words.MinFontScale;
        return words;
    }
}
