/*
 * Puts a live total, a number field and two buttons into a small dialog that works directly on the
 * pass's controller, with no state of its own.
 */
using System.Globalization;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Season;

/// <summary>For testers: adds any number of keys, or clears the pass.</summary>
public sealed class Vexo_VerirEduzCheatInputPanel : Dialog
{
    public TextField keysCount { get; }

    public Button AddButton { get; }

    public Button ClearButton { get; }

    public Vexo_VerirEduzCheatInputPanel(Ui ui, Vexo_VerirEduzController pass) : base(ui, "Keys", Theme.Purple)
    {
        var total = ui.Text("");
        // Rewrites the total as the stored count changes, so neither button has to refresh it.
        ui.Follow(total, () => total.Text = $"{pass.seasonPassStateData.totalKeysCollected} keys");
        keysCount = ui.Field("Keys", "How many?", width: 520, maxLength: 7);
        AddButton = ui.MainButton("Add keys", OnButtonClick_AddKeys);
        ClearButton = ui.Button("Clear the pass", pass.ClearSeasonPassPlayerData, Tint.Red, 520);
        Content.Put(total, keysCount, AddButton, ClearButton);

        void OnButtonClick_AddKeys()
        {
            // Text that isn't a whole number, such as an empty field, adds nothing. Seven
            // characters make at most 9999999, which fits an int.
            if (int.TryParse(keysCount.Text, CultureInfo.InvariantCulture, out var keys)) pass.AddSeasonPassKeys(keys);
        }
    }
}
