/*
 * Lets the player change their profile in a dialog whose choices stay local until they press the
 * save button. UpdateProfile runs at opening and again after a sign-in: it loads the stored
 * values, rebuilds the avatar and frame blocks, then marks the chosen ones. The field "stored"
 * holds what was last read, and comparing the fields with it tells which of them the player has
 * edited. A press on a block goes through OnClick, which either explains a refusal or changes the
 * selection and the preview. SaveChangesClick reads the save again, checks the name, and lets Save
 * write everything and announce the change.
 */
using System.Globalization;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Edits the player's name, slogan, gender, sign, avatar and frame. They are stored in the save, and the player's shared record copies
/// them from there.
/// </summary>
public sealed class EditProfilePopup : Dialog
{
    /// <summary>The number of levels that unlock one more avatar and frame, unless the figures give another.</summary>
    public const int UnlockedCounter = 10;

    /// <summary>The avatars and frames up to this number are always unlocked.</summary>
    public const int MinUnlockedCounter = 2;

    /// <summary>The number of the avatar that shows the picture of the player's account.</summary>
    private const int AccountAvatar = 0;

    /// <summary>A name that only shows that the player hasn't chosen one.</summary>
    private const string PlaceholderName = "UserName";

    /// <summary>
    /// Counted in text elements after cleaning and trimming, so a letter made of several chars
    /// counts once.
    /// </summary>
    private const int MinNameLength = 2;

    /// <summary>The maximum length of a new name. A longer one that the player already has may stay.</summary>
    private const int MaxNewNameLength = 12;

    private const int MaxSloganLength = 60;
    private const float PreviewSize = 260;

    /// <summary>
    /// The avatar chosen in this dialog. It reaches the save only through Save.
    /// </summary>
    public int Selected_ProfileIndex { get; private set; }
    public int Selected_FrameIndex { get; private set; }

    private SPrefs Prefs => community.Game.SPrefs;
    private TeamModuleScriptable Lists => community.Social.teamModuleScriptable;

    private readonly Community community;
    private readonly TextField EditName;
    private readonly TextField EditSlogan;
    private readonly DropDown genderDropDown;
    private readonly DropDown zodiacSignDropDown;
    private readonly Node profileImg = new() { Size = new(PreviewSize) };
    private readonly Row ProfileList = new(Gap.Tiny) { MaxPerLine = 4 };
    private readonly Row FrameList = new(Gap.Tiny) { MaxPerLine = 4 };
    /// <summary>
    /// The profile as last read from the save, the base for finding edited fields. Its first values
    /// equal the empty texts and the zero picture numbers of a new dialog, so the first load fills
    /// those in.
    /// </summary>
    private StoredProfile stored = new(Name: "", Slogan: "", Gender: 0, Sign: 0, Avatar: 0, Frame: 0);

    public EditProfilePopup(Community community) : base(community.Ui, community.Ui.Texts["Profile/Edit"], width: 960)
    {
        this.community = community;
        EditName = Ui.Field("Your name", "", 570, MaxNewNameLength);
        EditSlogan = Ui.Field("Your slogan", "", 570, MaxSloganLength);
        // The entries follow the order of the enum's values, so the position chosen can be cast
        // back to a Gender when saving.
        genderDropDown = new(Ui, "Gender", [.. Enum.GetValues<Gender>().Select(each => Ui.ChoiceOf(each))]);
        zodiacSignDropDown = new(Ui, "Zodiac sign", [.. Enum.GetValues<ZodiacSign>().Select(each => Ui.ChoiceOf(each))]);
        var tabs = new Tabs(Stage, 680, Texts["Profile/Avatar"], Texts["Profile/Frame"]);
        var scroll = Ui.Scroll(ProfileList, FrameList);
        tabs.Opened += SetView;

        Content.Height = 1660;
        Content.Spacing = Gap.Small;
        Content.Padding = new(50, 90, 50, 60);
        Content.Put(
            new Row(Gap.Medium, profileImg, new Column(Gap.Tiny, Titled("Name", EditName), Titled("Slogan", EditSlogan))),
            new Row(Gap.Small, Titled("Gender", genderDropDown), Titled("Zodiac", zodiacSignDropDown)),
            new Column(Gap.None, tabs, Ui.Well(Theme.Orange, scroll)) { FillsWidth = true, FillsHeight = true },
            Ui.MainButton(Texts["Profile/Save"], SaveChangesClick, 460));
        // Needs the text fields, drop-downs and lists from above, because it fills them at once.
        UpdateProfile();
        SetView(page: 0);
        // A sign-in can replace the stored profile while the dialog is open. The listener is tied
        // to the dialog's Life.
        community.Game.Vexo_GameDelegates.onLogin.Listen(UpdateProfile, Life);
        // Without a connection SaveChangesClick refuses to save, so the dialog closes if the
        // player comes back to the game offline.
        community.Game.Resumed.Listen(() =>
        {
            if (!community.Game.InternetConnection.IsInternetOff) return;
            Close();
            Ui.ShowNoInternet();
        }, Life);

        void SetView(int page)
        {
            ProfileList.IsVisible = page == 0;
            FrameList.IsVisible = page == 1;
            // Both lists share one scroll area, so a new tab would otherwise open at the position
            // of the previous one.
            scroll.Offset = 0;
        }

        Column Titled(string name, Node field) =>
            new(Gap.None, Ui.Caption(Texts[$"Profile/{name}"], TypeSize.Tiny + 2), field) { Align = Align.Left };
    }

    /// <summary>Returns the highest number of an unlocked avatar or frame. The one that the player uses always stays unlocked.</summary>
    public static int GetMinMaxIndex(int stored, int count, int level, int every = UnlockedCounter)
    {
        // The division drops the remainder. Level 37 with 10 levels per picture gives 3, and the
        // count caps it. Level 7 gives 0, which the next line raises to 2, and a stored number of
        // 5 raises either result to 5. The value of "every" must not be zero.
        var unlocked = Math.Min(level / every, count);
        return Math.Max(unlocked, Math.Max(stored, MinUnlockedCounter));
    }

    private void UpdateProfile()
    {
        // The order matters: the locks depend on the selected numbers that are loaded here, and
        // ShowChoice marks the blocks that the second step builds.
        LoadPreviousProfileData();
        GenerateProfileAndFramesNew();
        ShowChoice();
    }

    /// <summary>
    /// Loads the stored profile, which may have changed through a sign-in. Fields that the player has edited here keep their new values.
    /// </summary>
    private void LoadPreviousProfileData()
    {
        // Kept because the comparisons below need the values from the previous load, not the new
        // ones.
        var before = stored;
        // The avatar number wraps around the number of avatars: 25 becomes 5 if there are 20.
        // Gender is read as text and kept as the number of its enum value.
        stored = new(
            Name: Prefs.GetString(DBKeys.Login_UserName, "Player"),
            Slogan: Prefs.GetString(DBKeys.SloganKey),
            Gender: (int)ProfilePieces.GenderOf(Prefs.GetString(DBKeys.Gender)),
            Sign: Prefs.GetInt(DBKeys.ZodiacSigns),
            Avatar: Prefs.GetInt(DBKeys.AvtarKey) % Lists.Avatars,
            Frame: Prefs.GetInt(DBKeys.FrameKey));
        // A field that still shows the old stored value counts as unedited and takes the new one.
        // If "Ann" was stored, a field with "Ann" follows the save, while one with "Anna" stays.
        // The same test serves the other five values.
        if (EditName.Text == before.Name) EditName.Text = stored.Name;
        if (EditSlogan.Text == before.Slogan) EditSlogan.Text = stored.Slogan;
        if (genderDropDown.Chosen == before.Gender) genderDropDown.Chosen = stored.Gender;
        if (zodiacSignDropDown.Chosen == before.Sign) zodiacSignDropDown.Chosen = stored.Sign;
        if (Selected_ProfileIndex == before.Avatar) Selected_ProfileIndex = stored.Avatar;
        if (Selected_FrameIndex == before.Frame) Selected_FrameIndex = stored.Frame;
    }

    private void GenerateProfileAndFramesNew()
    {
        var level = community.Game.MyDB.CurrentLevel;
        var every = Lists.LevelsPerPicture;
        // The current selection is passed as the stored number, so a choice not yet saved stays
        // unlocked when the blocks are rebuilt.
        var unlockedAvatars = GetMinMaxIndex(Selected_ProfileIndex, Lists.Avatars, level, every);
        var unlockedFrames = GetMinMaxIndex(Selected_FrameIndex, Lists.Frames, level, every);
        ProfileList.Refill([.. Enumerable.Range(0, Lists.Avatars).Select(index =>
            Block(KindOf(index), index, isLocked: index > unlockedAvatars))]);
        FrameList.Refill([.. Enumerable.Range(0, Lists.Frames).Select(index => Block(WhichBlock.FrameBlock, index, IsFrameLocked(index)))]);

        static WhichBlock KindOf(int avatar) => avatar == AccountAvatar ? WhichBlock.AccountPicture : WhichBlock.ProfileBlock;

        // The golden frame ignores the level and depends on the purchase in the player's record.
        // The other frames follow the level.
        bool IsFrameLocked(int index) => index == Lists.GoldenFrame ? !community.Me.IsPurchasedRiveZura : index > unlockedFrames;
    }

    private SelectBlock Block(WhichBlock kind, int index, bool isLocked)
    {
        var block = new SelectBlock(community, kind, index, isLocked);
        block.Pressed += () => OnClick(block);
        return block;
    }

    /// <summary>
    /// The tests run in order. A locked block only shakes and says why. The account picture leads
    /// to the sign-in if nobody is signed in. A frame is refused while the season pass reports a
    /// purchase. What remains becomes the new selection.
    /// </summary>
    private void OnClick(SelectBlock block)
    {
        var isFrame = block.thisBlockType == WhichBlock.FrameBlock;
        if (block.islocked)
        {
            block.ShakeLock();
            // Block 7 with 10 levels per picture names level 70, the first at which GetMinMaxIndex
            // reaches 7 through the level.
            Ui.Toast(isFrame && block.index == Lists.GoldenFrame ? Texts["Only For Verir Eduz User!"]
                : Words.Join(Texts["It will Unlocked at level"], $" {block.index * Lists.LevelsPerPicture}"));
        }
        else if (block.thisBlockType == WhichBlock.AccountPicture && community.Social.PlayerId is null) community.App.Enter(Door.SignIn);
        // The pass itself knows of a purchase before the player's record does.
        else if (isFrame && community.Social.IsSeasonPassPurchased?.Invoke() == true)
            Ui.Toast("You Cant Change Frame if you purchased Verir Eduz!");
        else
        {
            if (isFrame) SelectFrameClick(block.index);
            else SelectProfileClick(block.index);
            block.Content.DoClickAnimation();
            profileImg.DoClickAnimation();
        }
    }

    private void SelectProfileClick(int index)
    {
        Selected_ProfileIndex = index;
        ShowChoice();
    }

    private void SelectFrameClick(int index)
    {
        Selected_FrameIndex = index;
        ShowChoice();
    }

    private void ShowChoice()
    {
        // With the purchase, the golden frame is shown and marked whatever the selection is.
        // Selected_FrameIndex keeps its own value, and that is what Save writes.
        var frame = community.Me.IsPurchasedRiveZura ? Lists.GoldenFrame : Selected_FrameIndex;
        var isSignedIn = community.Social.PlayerId is not null;
        // Without a sign-in the account avatar isn't marked even if its number, 0, is selected,
        // because there is no account to take a picture from.
        foreach (var block in ProfileList.Children.Cast<SelectBlock>())
            block.Select(block.index == Selected_ProfileIndex && (isSignedIn || block.index != AccountAvatar));
        foreach (var block in FrameList.Children.Cast<SelectBlock>()) block.Select(block.index == frame);
        // The copy is needed because Remove changes the children while the loop runs.
        foreach (var old in profileImg.Children.ToList()) old.Remove();
        // The face is added for the account avatar too, then the account's picture, and the frame
        // last.
        profileImg.Add(Ui.Picture(Lists.AvtarSpritePic(Lists.FaceOf(community.Me.ID, Selected_ProfileIndex)), PreviewSize));
        if (Selected_ProfileIndex == AccountAvatar) profileImg.Add(new NewProfilePicScript(community, PreviewSize));
        profileImg.Add(Ui.Picture(Lists.AvtarFrame(frame), PreviewSize));
        foreach (var part in profileImg.Children) part.Anchor = new(0.5f);
    }

    private void SaveChangesClick()
    {
        // The fields that the player hasn't edited may have been changed on another device.
        LoadPreviousProfileData();
        // Cleaning uses the general limit instead of MaxNewNameLength, because a longer name that
        // the player already has may stay. The limit for new names is tested separately below.
        var name = PlayerText.Clean(EditName.Text, PlayerText.MaxNameLength).Trim();
        // Counts what a reader sees as letters: an "e" followed by a combining accent is two chars
        // but one element.
        var length = new StringInfo(name).LengthInTextElements;
        // The first test that fails decides the message, and Save is reached only if none does.
        // "A" is refused for its length. A name of 13 letters passes only if the field still
        // equals the name that was just loaded.
        if (name == "") Refuse("Text/Blank");
        else if (length < MinNameLength || (length > MaxNewNameLength && EditName.Text != stored.Name))
            Refuse("Please EnterName in upto 2-12 Characters!");
        else if (community.Game.InternetConnection.IsInternetOff) Ui.ShowNoInternet();
        else if (name == PlaceholderName) Refuse("Please Update Your Name First!");
        else Save(name);

        // Leaves the dialog open, so the player can correct the name.
        void Refuse(string why)
        {
            Ui.Toast(why);
            EditName.Begin().Shake(12, 0.3);
        }
    }

    private void Save(string name)
    {
        // The values are set inside one InOneWrite call, so they belong to a single write.
        Prefs.InOneWrite(() =>
        {
            Prefs.SetString(DBKeys.Login_UserName, name);
            Prefs.SetString(DBKeys.SloganKey, EditSlogan.Text);
            Prefs.SetInt(DBKeys.AvtarKey, Selected_ProfileIndex);
            Prefs.SetInt(DBKeys.FrameKey, Selected_FrameIndex);
            Prefs.SetInt(DBKeys.HasChosenProfile, 1);
            // Gender is stored by name and the sign by number: choice 1 is stored as "Male".
            // LoadPreviousProfileData reads them back in the same forms.
            Prefs.SetString(DBKeys.Gender, $"{(Gender)genderDropDown.Chosen}");
            Prefs.SetInt(DBKeys.ZodiacSigns, zodiacSignDropDown.Chosen);
        });
        Close();
        // Raised after the write, so that listeners that read the save find the new values.
        community.Game.Vexo_GameDelegates.RaiseOnUserProfileChange();
        Ui.Toast("Your Profile has been Updated!");
    }

    private sealed record StoredProfile(string Name, string Slogan, int Gender, int Sign, int Avatar, int Frame);
}
