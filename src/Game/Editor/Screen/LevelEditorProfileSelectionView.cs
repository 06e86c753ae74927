/*
 * Lets the designer switch to a profile, create one, or clear the stored preferences. The menu
 * reads the names and the current profile from the profiles manager, and passes a choice to
 * SelectProfile. Foot builds the part below the list, where a new name has to be accepted by
 * TryToCreateProfile before it is selected.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The menu of profiles, with a field for a new one at the bottom.</summary>
public sealed class LevelEditorProfileSelectionView : EditorPanel
{
    /// <summary>
    /// Shared by the text field, which writes it, and the handler that creates the profile.
    /// </summary>
    private string newProfile = "";

    private LevelEditorProfilesManager Profiles => Manager.Files.Profiles;

    public LevelEditorProfileSelectionView(LevelEditorManager editor) : base(editor)
    {
        FillsWidth = false;
        Width = 180;
        var levelEditorProfilesSelectionDropdown = Bench.Menu(Text("Profile"), () => Profiles.ProfileNameList,
            name => new(name, "editor/IconProfile"), () => Profiles.CurrentLevelEditorProfile, editor.SelectProfile, Foot);
        Put(levelEditorProfilesSelectionDropdown);
    }

    /// <summary>
    /// Starts with an empty name at each call, so a name that was typed but not used doesn't come
    /// back.
    /// </summary>
    private Node Foot(Action close)
    {
        newProfile = "";
        var newProfileNameInputField = Bench.Text(Text("NewProfile"), () => newProfile, text => newProfile = text, width: 216);
        // Confirming the field does the same as the Create button.
        newProfileNameInputField.Confirmed += OnButtonClick_CreateNewProfile;
        return Bench.Stack(
            Bench.Line(
                Bench.Filling(Bench.Say(Text("NewProfile"), Bench.Small, Ink.Caramel)),
                Bench.Tool("Undo", Text("Forget"), ForgetLastUsed)),
            Bench.Line(newProfileNameInputField, Bench.Button(Text("Create"), icon: null, OnButtonClick_CreateNewProfile, "ButtonGreen")));

        void OnButtonClick_CreateNewProfile()
        {
            var name = newProfile.Trim();
            var isCreated = Profiles.TryToCreateProfile(name);
            // Creation fails for a name that isn't allowed and for one in use, and IsName tells
            // which to report. The menu stays open, so the name can be corrected.
            if (!isCreated)
            {
                Bench.ShowToast(Text(LevelEditorProfilesManager.IsName(name) ? "ProfileTaken" : "ProfileName"), ToastMessageType.Error);
                return;
            }
            close();
            Manager.SelectProfile(name);
            Bench.ShowToast(Text("ProfileMade"));
        }

        void ForgetLastUsed()
        {
            close();
            Profiles.ClearPrefs();
            Bench.ShowToast(Text("Forgotten"));
        }
    }
}
