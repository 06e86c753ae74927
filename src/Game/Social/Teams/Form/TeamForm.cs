/*
 * Collects a team's settings for both creating and editing. SetData fills in the whole form, and
 * Settings reads it back as a new TeamDetail. The texts live in their fields, while badge, type
 * and level are kept here and changed through setters that also update what is shown. The owner
 * calls Check before it sends Settings; a fault lights the ring around one control, and HideErrors
 * puts it out at the next change to a text or badge.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The form with a team's badge, name, description, type and required level, for new and existing teams.</summary>
public sealed class TeamForm : Column
{
    public TextField TeamName { get; }

    public TextField TeamDescription { get; }

    /// <summary>The number of the chosen badge, or 0 if there is none.</summary>
    public int GetCurrentTeamBadgeSelect { get; private set; }

    /// <summary>The team as it is filled in now.</summary>
    public TeamDetail Settings => new()
    {
        TeamName = TeamName.Text,
        TeamDESC = TeamDescription.Text,
        TeamType = $"{modifyteamType}",
        RequiredLevel = modifyRequiredLevel,
        TeamIcon = GetCurrentTeamBadgeSelect,
    };

    private Ui Ui => community.Ui;

    private int UserReachLevel => community.Game.MyDB.CurrentLevel;

    private readonly Community community;
    private readonly SpriteButton TeamBadgeImg;
    private readonly Label TeamTypeText;
    private readonly Label RequiredLevelText;
    private readonly Button DecreaseRequiredLvl;
    /// <summary>
    /// Filled by WithErrorRing while the form is built. Check looks up the place of a fault here
    /// without a fallback, so each place that TeamFormFault can report needs an entry, or the
    /// lookup throws.
    /// </summary>
    private readonly Dictionary<TeamFormFault.Place, (Control Control, Column Ring)> errorRings = [];
    private readonly float fieldWidth;
    private SelectTeamType modifyteamType;
    private int modifyRequiredLevel;

    public TeamForm(Community community, float width) : base(Gap.Medium - 4)
    {
        this.community = community;
        Width = width;
        // Leaves 360 of the width for the caption and padding: a form 890 wide has fields of 530.
        fieldWidth = width - 360;
        Clock = community.Game.Clocks.Real;

        TeamName = Ui.Field("Name of the team", "", fieldWidth, PlayerText.MaxNameLength);
        TeamDescription = Ui.Field("Description of the team", "", fieldWidth, PlayerText.MaxSloganLength);
        TeamName.Entered += _ => Ui.Input.Focus = TeamDescription;
        TeamDescription.Entered += _ => Ui.Input.Focus = null;
        foreach (var field in new[] { TeamName, TeamDescription }) field.Edited += _ => HideErrors();

        TeamBadgeImg = new(Ui.Art["people/TeamBadge0"]) { Name = "Badge of the team", Size = new(256), Anchor = new(0.5f) };
        TeamBadgeImg.Pressed += TeamBadgeViewClick;

        TeamTypeText = Ui.OneLine("", TypeSize.Body + 2);
        RequiredLevelText = Ui.OneLine("", TypeSize.Body + 2);
        DecreaseRequiredLvl = Arrow("Lower level", -1, DicreaseRequiredLevel);
        var IncreaseRequiredLvl = Arrow("Higher level", 1, IncreaseRequiredLevel);

        Put(
            BadgeBlock(),
            Line("Team/Name", WithErrorRing(TeamFormFault.Place.Name, TeamName)),
            Line("Team/Description", WithErrorRing(TeamFormFault.Place.Description, TeamDescription)),
            Line("Team/Type", Stepper(Arrow("Type before", -1, ChangeTeamType), TeamTypeText, Arrow("Next type", 1, ChangeTeamType))),
            Line("Team/RequiredLevel", Stepper(DecreaseRequiredLvl, RequiredLevelText, IncreaseRequiredLvl)));
        // Must come after the controls are made, because SetData writes to the labels, the badge
        // and the button for a lower level.
        ClearFillData();
    }

    public void ClearFillData() => SetData(new() { RequiredLevel = community.Data.MinLevelToCreateTeam });

    public void SetData(TeamDetail team)
    {
        TeamName.Text = team.TeamName;
        TeamDescription.Text = team.TeamDESC;
        SetTeamType(team.IsPrivate ? SelectTeamType.Private : SelectTeamType.Public);
        // A team with a required level of 0 is shown, and read back, as level 1.
        SetRequiredLevel(Math.Max(1, team.RequiredLevel));
        SetChangeTeamIcon(team.TeamIcon);
        HideErrors();
    }

    public void SetChangeTeamIcon(int index)
    {
        GetCurrentTeamBadgeSelect = index;
        TeamBadgeImg.Face = Ui.Art[community.Social.teamModuleScriptable.TeamIcon(index)];
    }

    /// <summary>
    /// Returns whether the form is valid. If not, a toast says why, the field shakes and has a red border until something is changed, and
    /// any emoji are removed from the description.
    /// </summary>
    public bool Check()
    {
        // The fault is found before any emoji are removed, so the toast is about the text as the
        // player typed it.
        if (TeamFormFault.Of(Settings) is not { } fault) return true;
        CheckEmojiInTeamDescription();
        // Clears the ring of an earlier check, so that only the current fault is marked.
        HideErrors();

        var (control, ring) = errorRings[fault.Where];
        ring.IsVisible = true;
        Ui.Toast(Ui.Texts[fault.Message, ("0", fault.Min), ("1", fault.Max)]);
        control.Begin().Shake(14, 0.3);
        // The badge's control is a button, so only the two text fields take the focus.
        if (control is TextField) Ui.Input.Focus = control;
        return false;
    }

    private void HideErrors()
    {
        foreach (var (_, ring) in errorRings.Values) ring.IsVisible = false;
    }

    private Control WithErrorRing(TeamFormFault.Place place, Control control)
    {
        // The ring is a child of the control, so it shakes along with it. It copies the size once,
        // so the control must have its final size by now.
        var ring = control.Add(new Column(0)
        {
            Size = control.Size,
            Pivot = TopLeft,
            Border = Theme.Red.Rim,
            Corner = 30,
            IsVisible = false,
        });
        errorRings[place] = (control, ring);
        return control;
    }

    private void SetTeamType(SelectTeamType type)
    {
        modifyteamType = type;
        // The name of the enum value is the key of the shown text, and Settings writes the same
        // name into TeamType. Renaming a value changes both.
        TeamTypeText.Words = Ui.Texts[$"{type}"];
    }

    /// <summary>
    /// There are only two types, so both arrows can share this method: a step either way leads to
    /// the other type.
    /// </summary>
    private void ChangeTeamType() => SetTeamType(modifyteamType == SelectTeamType.Public ? SelectTeamType.Private : SelectTeamType.Public);

    private void SetRequiredLevel(int level)
    {
        modifyRequiredLevel = level;
        RequiredLevelText.Words = $"{level}";
        // Level 1 is the lowest. At 2 a press still works and leads to 1, where the button is
        // disabled and faded.
        DecreaseRequiredLvl.IsEnabled = level >= 2;
        DecreaseRequiredLvl.Opacity = DecreaseRequiredLvl.IsEnabled ? 1 : 0.45f;
    }

    private void IncreaseRequiredLevel()
    {
        // Players can't raise the requirement above their own level. At level 12, a press at 11
        // gives 12 and the next one only shows the toast.
        if (modifyRequiredLevel < UserReachLevel) SetRequiredLevel(modifyRequiredLevel + 1);
        else Ui.Toast("Required more level!!");
    }

    // A player who has inherited a team may be far below its required level. One press then lowers it to their own level.
    private void DicreaseRequiredLevel() => SetRequiredLevel(Math.Min(modifyRequiredLevel - 1, UserReachLevel));

    /// <summary>
    /// The chooser opens with the form's current badge marked. The inner function runs only when
    /// the player confirms, so closing the chooser otherwise leaves the form as it was.
    /// </summary>
    private void TeamBadgeViewClick() => Ui.PopupManager.WhichPopupOn<TeamBadgePopup>(
        SelectPopup.TeamBadgePopup, isOffOtherPopup: false, chooser => chooser.SetData(GetCurrentTeamBadgeSelect, index =>
        {
            SetChangeTeamIcon(index);
            HideErrors();
            TeamBadgeImg.Begin().GrowThrough([(0.6f, 0.12), (1.15f, 0.18), (1, 0.12)]);
        }), Life);

    private Row BadgeBlock()
    {
        var stand = new Node { Size = new(300, 256) };
        // The rays are 520 wide and the row is only 286 high, so they rely on HidesOverflow below
        // to be cut off at its edge.
        stand.Add(Ui.Rays(520, opacity: 0.3f, degreesASecond: 9));
        stand.Add(TeamBadgeImg);
        var ChangeBadgeBtn = Ui.Button(Ui.Texts["Team/Change"], TeamBadgeViewClick, width: 340);
        var title = Ui.Heading(Ui.Texts["Team/Badge"], TypeSize.Body, Theme.Teal);
        // The ring belongs to the button, not to the picture, so a fault with the badge shakes the
        // button.
        return new(Gap.Huge, stand, new Column(Gap.Small, title, WithErrorRing(TeamFormFault.Place.Badge, ChangeBadgeBtn)))
        {
            Ground = Ui.Art[Theme.Teal.Well],
            Height = 286,
            FillsWidth = true,
            HidesOverflow = true,
        };
    }

    private Row Line(string caption, Node control) =>
        new(Gap.Tiny, Ui.OneLine(Ui.Texts[caption], TypeSize.Small + 2, Ink.Caramel), new Spacer(), control)
        {
            FillsWidth = true,
            Padding = new(Gap.Medium, 0),
        };

    private Row Stepper(Button LeftBtn, Label textbox, Button RightBtn) => new(
        Gap.None, LeftBtn, new Column(Gap.None, textbox) { FillsWidth = true }, RightBtn)
    {
        // As wide as the text fields, so that all controls line up at the right edge.
        Size = new(fieldWidth, 100),
        Fill = Colour.Of("#fbe6c8"),
        Border = Colour.Of("#e6bd86"),
        Corner = 50,
    };

    private Button Arrow(string name, int direction, Action press)
    {
        var arrow = Ui.RoundButton(name, "ui/Arrow", press, size: 108);
        // A direction of -1 mirrors the picture, so one arrow image serves both sides.
        arrow.Content.Children[0].Stretch = new(direction, 1);
        return arrow;
    }

    /// <summary>Removes emoji from the description.</summary>
    private void CheckEmojiInTeamDescription() => TeamDescription.Text = PlayerPieces.WithoutEmoji(TeamDescription.Text);
}
